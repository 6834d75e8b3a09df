using System.Numerics;
using Engine;

namespace Tulk.Impl;

/// <summary>Lines through positions that the script gives.</summary>
public static partial class LineRendererImpl
{
    public static partial void Bind();

    /// handle line renderer -> float
    private static void LineRenderer_GetStartWidth(MemoryStore store) => ComponentCalls.Get(store, static (LineRenderer line) => line.StartWidth);

    /// handle line renderer -> float
    private static void LineRenderer_GetEndWidth(MemoryStore store) => ComponentCalls.Get(store, static (LineRenderer line) => line.EndWidth);

    /// handle line renderer -> float
    private static void LineRenderer_GetWidthMultiplier(MemoryStore store) =>
        ComponentCalls.Get(store, static (LineRenderer line) => line.WidthMultiplier);

    /// handle line renderer -> int
    private static void LineRenderer_GetNumCornerVertices(MemoryStore store) =>
        ComponentCalls.Get(store, static (LineRenderer line) => line.CornerVertices);

    /// handle line renderer -> int
    private static void LineRenderer_GetNumCapVertices(MemoryStore store) => ComponentCalls.Get(store, static (LineRenderer line) => line.CapVertices);

    /// handle line renderer -> bool
    private static void LineRenderer_GetUseWorldSpace(MemoryStore store) =>
        ComponentCalls.Get(store, static (LineRenderer line) => line.UseWorldSpace);

    /// handle line renderer -> bool
    private static void LineRenderer_GetLoop(MemoryStore store) => ComponentCalls.Get(store, static (LineRenderer line) => line.Loop);

    /// handle line renderer -> colour
    private static void LineRenderer_GetStartColor(MemoryStore store) =>
        ComponentCalls.Get(store, static (LineRenderer line) => line.StartColor, Color.White);

    /// handle line renderer -> colour
    private static void LineRenderer_GetEndColor(MemoryStore store) =>
        ComponentCalls.Get(store, static (LineRenderer line) => line.EndColor, Color.White);

    /// handle line renderer -> int
    private static void LineRenderer_GetPositionCount(MemoryStore store) =>
        ComponentCalls.Get(store, static (LineRenderer line) => line.PositionCount);

    /// handle line renderer -> vector2
    private static void LineRenderer_GetTextureScale(MemoryStore store) => ComponentCalls.Get(store, static (LineRenderer line) => line.TextureScale);

    /// handle line renderer -> float
    private static void LineRenderer_GetShadowBias(MemoryStore store) => ComponentCalls.Get(store, static (LineRenderer line) => line.ShadowBias);

    /// handle line renderer -> bool
    private static void LineRenderer_GetGenerateLightingData(MemoryStore store) =>
        ComponentCalls.Get(store, static (LineRenderer line) => line.GenerateLightingData);

    /// handle line renderer -> byte `LineAlignment`
    private static void LineRenderer_GetAlignment(MemoryStore store) => ComponentCalls.Get(store, static (LineRenderer line) => (byte)line.Alignment);

    /// handle line renderer -> byte `LineTextureMode`
    private static void LineRenderer_GetTextureMode(MemoryStore store) =>
        ComponentCalls.Get(store, static (LineRenderer line) => (byte)line.TextureMode);

    /// handle line renderer -> twin of a new copy of the curve, or 0
    private static void LineRenderer_GetWidthCurve(MemoryStore store) => StripCalls.GetWidthCurve<LineRenderer>(store);

    /// handle line renderer -> twin of a new copy of the gradient, or 0
    private static void LineRenderer_GetColorGradient(MemoryStore store) => StripCalls.GetColorGradient<LineRenderer>(store);

    /// handle line renderer, float
    private static void LineRenderer_SetStartWidth(MemoryStore store) =>
        ComponentCalls.Set(store, static (LineRenderer line, float value) => line.StartWidth = value);

    /// handle line renderer, float
    private static void LineRenderer_SetEndWidth(MemoryStore store) =>
        ComponentCalls.Set(store, static (LineRenderer line, float value) => line.EndWidth = value);

    /// handle line renderer, float
    private static void LineRenderer_SetWidthMultiplier(MemoryStore store) =>
        ComponentCalls.Set(store, static (LineRenderer line, float value) => line.WidthMultiplier = value);

    /// handle line renderer, int
    private static void LineRenderer_SetNumCornerVertices(MemoryStore store) =>
        ComponentCalls.Set(store, static (LineRenderer line, int value) => line.CornerVertices = value);

    /// handle line renderer, int
    private static void LineRenderer_SetNumCapVertices(MemoryStore store) =>
        ComponentCalls.Set(store, static (LineRenderer line, int value) => line.CapVertices = value);

    /// handle line renderer, bool
    private static void LineRenderer_SetUseWorldSpace(MemoryStore store) =>
        ComponentCalls.Set(store, static (LineRenderer line, bool value) => line.UseWorldSpace = value);

    /// handle line renderer, bool
    private static void LineRenderer_SetLoop(MemoryStore store) =>
        ComponentCalls.Set(store, static (LineRenderer line, bool value) => line.Loop = value);

    /// handle line renderer, colour
    private static void LineRenderer_SetStartColor(MemoryStore store) =>
        ComponentCalls.Set(store, static (LineRenderer line, Color value) => line.StartColor = value);

    /// handle line renderer, colour
    private static void LineRenderer_SetEndColor(MemoryStore store) =>
        ComponentCalls.Set(store, static (LineRenderer line, Color value) => line.EndColor = value);

    /// handle line renderer, int
    private static void LineRenderer_SetPositionCount(MemoryStore store) =>
        ComponentCalls.Set(store, static (LineRenderer line, int value) => line.PositionCount = value);

    /// handle line renderer, vector2
    private static void LineRenderer_SetTextureScale(MemoryStore store) =>
        ComponentCalls.Set(store, static (LineRenderer line, Vector2 value) => line.TextureScale = value);

    /// handle line renderer, float
    private static void LineRenderer_SetShadowBias(MemoryStore store) =>
        ComponentCalls.Set(store, static (LineRenderer line, float value) => line.ShadowBias = value);

    /// handle line renderer, bool
    private static void LineRenderer_SetGenerateLightingData(MemoryStore store) =>
        ComponentCalls.Set(store, static (LineRenderer line, bool value) => line.GenerateLightingData = value);

    /// handle line renderer, byte `LineAlignment`
    private static void LineRenderer_SetAlignment(MemoryStore store) =>
        ComponentCalls.Set(store, static (LineRenderer line, byte value) => line.Alignment = (LineAlignment)value);

    /// handle line renderer, byte `LineTextureMode`
    private static void LineRenderer_SetTextureMode(MemoryStore store) =>
        ComponentCalls.Set(store, static (LineRenderer line, byte value) => line.TextureMode = (LineTextureMode)value);

    /// handle line renderer, handle curve or 0
    private static void LineRenderer_SetWidthCurve(MemoryStore store) => StripCalls.SetWidthCurve<LineRenderer>(store);

    /// handle line renderer, handle gradient or 0
    private static void LineRenderer_SetColorGradient(MemoryStore store) => StripCalls.SetColorGradient<LineRenderer>(store);

    /// handle line renderer, float tolerance
    private static void LineRenderer_Simplify(MemoryStore store) =>
        ComponentCalls.Set(store, static (LineRenderer line, float tolerance) => line.Simplify(tolerance));

    /// handle line renderer, int index -> vector
    private static void LineRenderer_GetPosition(MemoryStore store) =>
        ComponentCalls.Ask(store, static (LineRenderer line, int index) => line.GetPosition(index));

    /// handle line renderer, block of room for vectors -> int written
    private static void LineRenderer_GetPositions(MemoryStore store) =>
        StripCalls.GetPositions<LineRenderer>(store, static (line, room) => line.GetPositions(room));

    /// handle line renderer, int index, vector
    private static void LineRenderer_SetPosition(MemoryStore store) =>
        StripCalls.SetPosition<LineRenderer>(store, static (line, index, position) => line.SetPosition(index, position));

    /// handle line renderer, block of vectors
    private static void LineRenderer_SetPositions(MemoryStore store) =>
        StripCalls.SetPositions<LineRenderer>(store, static (line, positions) => line.SetPositions(positions));
}
