using System.Numerics;
using Engine;
using static Tulk.Impl.ComponentCalls<Engine.TrailRenderer>;

namespace Tulk.Impl;

/// <summary>Trails behind moving objects.</summary>
public static partial class TrailRendererImpl
{
    public static partial void Bind();

    /// handle trail renderer -> float seconds
    private static void TrailRenderer_GetTime(MemoryStore store) => Get(store, static trail => trail.Time);

    /// handle trail renderer -> float
    private static void TrailRenderer_GetStartWidth(MemoryStore store) => Get(store, static trail => trail.StartWidth);

    /// handle trail renderer -> float
    private static void TrailRenderer_GetEndWidth(MemoryStore store) => Get(store, static trail => trail.EndWidth);

    /// handle trail renderer -> float
    private static void TrailRenderer_GetWidthMultiplier(MemoryStore store) =>
        Get(store, static trail => trail.WidthMultiplier);

    /// handle trail renderer -> bool
    private static void TrailRenderer_GetAutoDestruct(MemoryStore store) =>
        Get(store, static trail => trail.AutoDestruct);

    /// handle trail renderer -> bool
    private static void TrailRenderer_GetEmitting(MemoryStore store) => Get(store, static trail => trail.Emitting);

    /// handle trail renderer -> int
    private static void TrailRenderer_GetNumCornerVertices(MemoryStore store) =>
        Get(store, static trail => trail.CornerVertices);

    /// handle trail renderer -> int
    private static void TrailRenderer_GetNumCapVertices(MemoryStore store) =>
        Get(store, static trail => trail.CapVertices);

    /// handle trail renderer -> float
    private static void TrailRenderer_GetMinVertexDistance(MemoryStore store) =>
        Get(store, static trail => trail.MinVertexDistance);

    /// handle trail renderer -> colour
    private static void TrailRenderer_GetStartColor(MemoryStore store) =>
        Get(store, static trail => trail.StartColor, Color.White);

    /// handle trail renderer -> colour
    private static void TrailRenderer_GetEndColor(MemoryStore store) =>
        Get(store, static trail => trail.EndColor, Color.White);

    /// handle trail renderer -> int
    private static void TrailRenderer_GetPositionCount(MemoryStore store) =>
        Get(store, static trail => trail.PositionCount);

    /// handle trail renderer -> vector2
    private static void TrailRenderer_GetTextureScale(MemoryStore store) =>
        Get(store, static trail => trail.TextureScale);

    /// handle trail renderer -> float
    private static void TrailRenderer_GetShadowBias(MemoryStore store) => Get(store, static trail => trail.ShadowBias);

    /// handle trail renderer -> bool
    private static void TrailRenderer_GetGenerateLightingData(MemoryStore store) =>
        Get(store, static trail => trail.GenerateLightingData);

    /// handle trail renderer -> byte `LineAlignment`
    private static void TrailRenderer_GetAlignment(MemoryStore store) =>
        Get(store, static trail => (byte)trail.Alignment);

    /// handle trail renderer -> byte `LineTextureMode`
    private static void TrailRenderer_GetTextureMode(MemoryStore store) =>
        Get(store, static trail => (byte)trail.TextureMode);

    /// handle trail renderer -> twin of a new copy of the curve, or 0
    private static void TrailRenderer_GetWidthCurve(MemoryStore store) => StripCalls.GetWidthCurve<TrailRenderer>(store);

    /// handle trail renderer -> twin of a new copy of the gradient, or 0
    private static void TrailRenderer_GetColorGradient(MemoryStore store) => StripCalls.GetColorGradient<TrailRenderer>(store);

    /// handle trail renderer, float seconds
    private static void TrailRenderer_SetTime(MemoryStore store) =>
        Set(store, static (TrailRenderer trail, float value) => trail.Time = value);

    /// handle trail renderer, float
    private static void TrailRenderer_SetStartWidth(MemoryStore store) =>
        Set(store, static (TrailRenderer trail, float value) => trail.StartWidth = value);

    /// handle trail renderer, float
    private static void TrailRenderer_SetEndWidth(MemoryStore store) =>
        Set(store, static (TrailRenderer trail, float value) => trail.EndWidth = value);

    /// handle trail renderer, float
    private static void TrailRenderer_SetWidthMultiplier(MemoryStore store) =>
        Set(store, static (TrailRenderer trail, float value) => trail.WidthMultiplier = value);

    /// handle trail renderer, bool
    private static void TrailRenderer_SetAutoDestruct(MemoryStore store) =>
        Set(store, static (TrailRenderer trail, bool value) => trail.AutoDestruct = value);

    /// handle trail renderer, bool
    private static void TrailRenderer_SetEmitting(MemoryStore store) =>
        Set(store, static (TrailRenderer trail, bool value) => trail.Emitting = value);

    /// handle trail renderer, int
    private static void TrailRenderer_SetNumCornerVertices(MemoryStore store) =>
        Set(store, static (TrailRenderer trail, int value) => trail.CornerVertices = value);

    /// handle trail renderer, int
    private static void TrailRenderer_SetNumCapVertices(MemoryStore store) =>
        Set(store, static (TrailRenderer trail, int value) => trail.CapVertices = value);

    /// handle trail renderer, float
    private static void TrailRenderer_SetMinVertexDistance(MemoryStore store) =>
        Set(store, static (TrailRenderer trail, float value) => trail.MinVertexDistance = value);

    /// handle trail renderer, colour
    private static void TrailRenderer_SetStartColor(MemoryStore store) =>
        Set(store, static (TrailRenderer trail, Color value) => trail.StartColor = value);

    /// handle trail renderer, colour
    private static void TrailRenderer_SetEndColor(MemoryStore store) =>
        Set(store, static (TrailRenderer trail, Color value) => trail.EndColor = value);

    /// handle trail renderer, vector2
    private static void TrailRenderer_SetTextureScale(MemoryStore store) =>
        Set(store, static (TrailRenderer trail, Vector2 value) => trail.TextureScale = value);

    /// handle trail renderer, float
    private static void TrailRenderer_SetShadowBias(MemoryStore store) =>
        Set(store, static (TrailRenderer trail, float value) => trail.ShadowBias = value);

    /// handle trail renderer, bool
    private static void TrailRenderer_SetGenerateLightingData(MemoryStore store) =>
        Set(store, static (TrailRenderer trail, bool value) => trail.GenerateLightingData = value);

    /// handle trail renderer, byte `LineAlignment`
    private static void TrailRenderer_SetAlignment(MemoryStore store) =>
        Set(store, static (TrailRenderer trail, byte value) => trail.Alignment = (LineAlignment)value);

    /// handle trail renderer, byte `LineTextureMode`
    private static void TrailRenderer_SetTextureMode(MemoryStore store) =>
        Set(store, static (TrailRenderer trail, byte value) => trail.TextureMode = (LineTextureMode)value);

    /// handle trail renderer, handle curve or 0
    private static void TrailRenderer_SetWidthCurve(MemoryStore store) => StripCalls.SetWidthCurve<TrailRenderer>(store);

    /// handle trail renderer, handle gradient or 0
    private static void TrailRenderer_SetColorGradient(MemoryStore store) => StripCalls.SetColorGradient<TrailRenderer>(store);

    /// handle trail renderer, vector
    private static void TrailRenderer_AddPosition(MemoryStore store) =>
        Set(store, static (TrailRenderer trail, Vector3 position) => trail.AddPosition(position));

    /// handle trail renderer, block of vectors
    private static void TrailRenderer_AddPositions(MemoryStore store) =>
        StripCalls.SetPositions<TrailRenderer>(store, static (trail, positions) => trail.AddPositions(positions));

    /// handle trail renderer, int index -> vector
    private static void TrailRenderer_GetPosition(MemoryStore store) =>
        Ask(store, static (TrailRenderer trail, int index) => trail.GetPosition(index));

    /// handle trail renderer, block of room for vectors -> int written
    private static void TrailRenderer_GetPositions(MemoryStore store) =>
        StripCalls.GetPositions<TrailRenderer>(store, static (trail, room) => trail.GetPositions(room));

    /// handle trail renderer, block of room for vectors -> int written
    private static void TrailRenderer_GetVisiblePositions(MemoryStore store) =>
        StripCalls.GetPositions<TrailRenderer>(store, static (trail, room) => trail.GetPositions(room, onlyVisible: true));

    /// handle trail renderer, int index, vector
    private static void TrailRenderer_SetPosition(MemoryStore store) =>
        StripCalls.SetPosition<TrailRenderer>(store, static (trail, index, position) => trail.SetPosition(index, position));

    /// handle trail renderer, block of vectors; where a second block follows, that one holds
    private static void TrailRenderer_SetPositions(MemoryStore store)
    {
        const int blockName = sizeof(long) + sizeof(int);
        var trail = store.ReadUnityObject<TrailRenderer>();
        if (trail == null)
            return;
        if (store.length - store.position >= 2 * blockName)
            store.Skip(blockName);
        trail.SetPositions(StripCalls.ReadPositions(store));
    }

    /// handle trail renderer
    private static void TrailRenderer_Clear(MemoryStore store) => Act(store, static trail => trail.Clear());
}
