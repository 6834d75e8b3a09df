namespace Engine.UI;

/// <summary>The pictures of a control in its states; without one the normal picture stays.</summary>
public record struct SpriteState
{
    public Sprite? HighlightedSprite;
    public Sprite? PressedSprite;
    public Sprite? SelectedSprite;
    public Sprite? DisabledSprite;
}
