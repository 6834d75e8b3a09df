/*
 * Picks up to eight lights per object by estimated effect and packs their indices into its
 * instance data. Begin must run once per draw, before Find, to gather the usable lights from the
 * culling results; Find then ranks that list against one bounding box at a time.
 */
using System.Numerics;

namespace Engine.Rendering;

/// <summary>Finds for each object the few lights that reach it most, when the shaders want such lists.</summary>
internal sealed class ObjectLights
{
    private const int MaximumLights = 8;
    private readonly List<(Vector3 Position, float Range, float Strength, int Index)> _lights = [];

    internal bool AreWanted { get; private set; }

    internal void Begin(CullingResults results, in DrawingSettings drawing)
    {
        _lights.Clear();
        AreWanted = (drawing.PerObjectData & PerObjectData.LightIndices) != 0;
        if (!AreWanted)
            return;
        ReadOnlySpan<VisibleLight> visible = results.VisibleLights;
        Span<int> numbers = results.LightIndexMap;
        for (int i = 0; i < visible.Length; i++)
        {
            // Each index has to fit into one byte of the packed list. The unsigned comparison
            // drops negative numbers together with those above 255.
            if (i == drawing.MainLightIndex || (uint)numbers[i] > byte.MaxValue)
                continue;
            ref readonly VisibleLight light = ref visible[i];
            float strength = light.FinalColor.R * 0.2126f + light.FinalColor.G * 0.7152f + light.FinalColor.B * 0.0722f;
            // The largest float marks a light without distance, which Find neither rejects nor
            // weakens.
            float range = light.LightType == LightType.Directional ? float.MaxValue : light.Range;
            _lights.Add((light.LocalToWorld.Translation, range, strength, numbers[i]));
        }
    }

    internal void Find(in CullingRecord bounds, ref InstanceData instance)
    {
        instance.Lights = 0;
        instance.LightCount = 0;
        if (_lights.Count == 0)
            return;

        Span<float> strengths = stackalloc float[MaximumLights];
        Span<int> numbers = stackalloc int[MaximumLights];
        int count = 0;
        foreach (var (position, range, strength, index) in _lights)
        {
            float effect = strength;
            if (range < float.MaxValue)
            {
                // The gap between light and box on each axis, zero inside. With extents of 1, a
                // light 3 away along X leaves a gap of 2 and a squared distance of 4: range 2
                // skips it, range 3 gives a fifth of its strength.
                Vector3 beyond = Vector3.Max(Vector3.Abs(position - bounds.Center) - bounds.Extents, Vector3.Zero);
                float distance = beyond.LengthSquared();
                if (distance >= range * range)
                    continue;
                effect /= 1 + distance;
            }

            // The strongest ones, sorted: a weaker light moves down or out.
            int place = count;
            while (place > 0 && strengths[place - 1] < effect)
                place--;
            // Eight stronger or equal lights are already listed.
            if (place == MaximumLights)
                continue;
            count = Math.Min(count + 1, MaximumLights);
            for (int i = count - 1; i > place; i--)
            {
                strengths[i] = strengths[i - 1];
                numbers[i] = numbers[i - 1];
            }
            strengths[place] = effect;
            numbers[place] = index;
        }

        // The strongest light takes the lowest byte: indices 5 and 2 give 0x0205. Unused bytes
        // stay zero, which is also a valid index, so readers need LightCount.
        for (int i = 0; i < count; i++)
            instance.Lights |= (ulong)numbers[i] << i * 8;
        instance.LightCount = (uint)count;
    }
}
