namespace Engine.Rendering;

/// <summary>What one camera sees in one frame. Valid until the next frame's culling for that camera.</summary>
public sealed class CullingResults
{
    private VisibleLight[] _lights = [];
    private int _lightCount;
    private int[] _lightIndexMap = [];

    /// <summary>Directional lights first, entries without a light object last.</summary>
    public ReadOnlySpan<VisibleLight> VisibleLights => _lights.AsSpan(0, _lightCount);

    /// <summary>The visible objects, in no order.</summary>
    internal List<Renderer> VisibleRenderers { get; } = [];

    /// <summary>
    /// For each visible light the number under which objects' light lists name it, or -1 to leave it out. Changes count
    /// for all objects that are drawn from then on.
    /// </summary>
    public Span<int> LightIndexMap => _lightIndexMap.AsSpan(0, _lightCount);

    internal void SetLights(ReadOnlySpan<VisibleLight> lights)
    {
        if (lights.Length > _lights.Length)
        {
            _lights = new VisibleLight[lights.Length * 2];
            _lightIndexMap = new int[lights.Length * 2];
        }
        lights.CopyTo(_lights);
        _lightCount = lights.Length;
        for (int i = 0; i < _lightCount; i++)
            _lightIndexMap[i] = i;
    }
}
