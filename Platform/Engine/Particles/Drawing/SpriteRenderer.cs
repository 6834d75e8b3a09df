namespace Engine;

/// <summary>Only holds a sprite, from whose shape particles can be born. It draws nothing.</summary>
[SingleComponent]
public sealed class SpriteRenderer : Renderer
{
    [field: Serialized]
    public Sprite? Sprite { get => field != null ? field : null; set; }

    private protected override Bounds ComputeLocalBounds() => Sprite != null ? Sprite.Bounds : default;
}
