using Engine.Rendering;

namespace Engine;

/// <summary>Puts a player's picture on a render texture and into a material, and takes it away again.</summary>
internal sealed class VideoScreens
{
    private RenderTexture? _target;
    private Material? _material;
    private int _property;

    /// <summary>What the material had before.</summary>
    private Texture? _replaced;

    /// <param name="isNew">The picture has changed since the last call.</param>
    internal void Show(Texture picture, bool isNew, RenderTexture? target, Material? material, int property)
    {
        ShowIn(material, property, picture);
        bool isDue = isNew || target != _target || target is { IsCreated: false };
        _target = target;
        if (target != null && isDue)
            Graphics.Blit(picture, target); // fails for a target that cannot hold colours
    }

    internal void Clear()
    {
        GiveMaterialBack();
        if (_target != null && _target.IsCreated)
        {
            CommandBuffer commands = CommandBuffer.Get("Clear video");
            commands.SetRenderTarget(_target);
            commands.ClearRenderTarget(ClearFlags.Color, default);
            Graphics.Execute(commands);
            commands.Release();
        }
        _target = null;
    }

    private void ShowIn(Material? material, int property, Texture picture)
    {
        if (material == _material && property == _property)
            return;
        GiveMaterialBack();
        if (material == null)
            return;
        (_material, _property, _replaced) = (material, property, material.GetTexture(property));
        material.SetTexture(property, picture);
    }

    private void GiveMaterialBack()
    {
        if (_material != null)
            _material.SetTexture(_property, _replaced.Alive());
        (_material, _replaced) = (null, null);
    }
}
