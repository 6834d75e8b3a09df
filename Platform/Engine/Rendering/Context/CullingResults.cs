namespace Engine.Rendering;

/// <summary>What one camera sees in one frame. Valid until the next frame's culling for that camera.</summary>
public sealed partial class CullingResults
{
    private readonly List<VisibleLight> _lights = [];
    private int[] _lightIndexMap = [];
    private int[] _visible = [];

    /// <summary>Directional lights first, entries without a light object last.</summary>
    public ReadOnlySpan<VisibleLight> VisibleLights => System.Runtime.InteropServices.CollectionsMarshal.AsSpan(_lights);

    /// <summary>
    /// For each visible light the number under which objects' light lists name it, or -1 to leave it out. Changes count
    /// for all objects that are drawn from then on.
    /// </summary>
    public Span<int> LightIndexMap => _lightIndexMap.AsSpan(0, _lights.Count);

    public int VisibleObjectCount { get; private set; }

    /// <summary>Places in the list of the scene's renderers, in no order.</summary>
    internal ReadOnlySpan<int> VisibleObjects => _visible.AsSpan(0, VisibleObjectCount);

    /// <summary>What was asked for.</summary>
    internal CullingParameters Parameters { get; private set; }

    internal void Begin(in CullingParameters parameters)
    {
        Parameters = parameters;
        VisibleObjectCount = 0;
        _lights.Clear();
    }

    internal void AddObject(int place)
    {
        if (VisibleObjectCount == _visible.Length)
            Array.Resize(ref _visible, Math.Max(256, _visible.Length * 2));
        _visible[VisibleObjectCount++] = place;
    }

    internal void AddLight(in VisibleLight light) => _lights.Add(light);

    internal void FinishLights(int maximum)
    {
        // Few lights, mostly in order: an insertion keeps equal ones as they were.
        Span<VisibleLight> lights = System.Runtime.InteropServices.CollectionsMarshal.AsSpan(_lights);
        int directional = 0;
        for (int i = 0; i < lights.Length; i++)
        {
            if (lights[i].LightType != LightType.Directional)
                continue;
            VisibleLight moved = lights[i];
            lights[directional..i].CopyTo(lights[(directional + 1)..]);
            lights[directional++] = moved;
        }
        if (_lights.Count > maximum)
            _lights.RemoveRange(maximum, _lights.Count - maximum);
        if (_lightIndexMap.Length < _lights.Count)
            _lightIndexMap = new int[_lights.Count * 2];
        for (int i = 0; i < _lights.Count; i++)
            _lightIndexMap[i] = i;
    }
}
