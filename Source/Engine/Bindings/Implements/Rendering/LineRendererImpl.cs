using System.Numerics;
using Engine;
using static Tulk.Impl.ComponentCalls<Engine.LineRenderer>;

namespace Tulk.Impl;

/// <summary>Lines through positions that the script gives.</summary>
public static partial class LineRendererImpl
{
    public static partial void Bind();

    /// handle line renderer -> float
    private static void LineRenderer_GetStartWidth(MemoryStore store) => Get(store, static line => line.StartWidth);

    /// handle line renderer -> float
    private static void LineRenderer_GetEndWidth(MemoryStore store) => Get(store, static line => line.EndWidth);

    /// handle line renderer -> float
    private static void LineRenderer_GetWidthMultiplier(MemoryStore store) =>
        Get(store, static line => line.WidthMultiplier);

    /// handle line renderer -> int
    private static void LineRenderer_GetNumCornerVertices(MemoryStore store) =>
        Get(store, static line => line.CornerVertices);

    /// handle line renderer -> int
    private static void LineRenderer_GetNumCapVertices(MemoryStore store) => Get(store, static line => line.CapVertices);

    /// handle line renderer -> bool
    private static void LineRenderer_GetUseWorldSpace(MemoryStore store) =>
        Get(store, static line => line.UseWorldSpace);

    /// handle line renderer -> bool
    private static void LineRenderer_GetLoop(MemoryStore store) => Get(store, static line => line.Loop);

    /// handle line renderer -> colour
    private static void LineRenderer_GetStartColor(MemoryStore store) =>
        Get(store, static line => line.StartColor, Color.White);

    /// handle line renderer -> colour
    private static void LineRenderer_GetEndColor(MemoryStore store) =>
        Get(store, static line => line.EndColor, Color.White);

    /// handle line renderer -> int
    private static void LineRenderer_GetPositionCount(MemoryStore store) =>
        Get(store, static line => line.PositionCount);

    /// handle line renderer -> vector2
    private static void LineRenderer_GetTextureScale(MemoryStore store) => Get(store, static line => line.TextureScale);

    /// handle line renderer -> float
    private static void LineRenderer_GetShadowBias(MemoryStore store) => Get(store, static line => line.ShadowBias);

    /// handle line renderer -> bool
    private static void LineRenderer_GetGenerateLightingData(MemoryStore store) =>
        Get(store, static line => line.GenerateLightingData);

    /// handle line renderer -> byte `LineAlignment`
    private static void LineRenderer_GetAlignment(MemoryStore store) => Get(store, static line => (byte)line.Alignment);

    /// handle line renderer -> byte `LineTextureMode`
    private static void LineRenderer_GetTextureMode(MemoryStore store) =>
        Get(store, static line => (byte)line.TextureMode);

    /// handle line renderer -> twin of a new copy of the curve, or 0
    private static void LineRenderer_GetWidthCurve(MemoryStore store) => StripCalls.GetWidthCurve<LineRenderer>(store);

    /// handle line renderer -> twin of a new copy of the gradient, or 0
    private static void LineRenderer_GetColorGradient(MemoryStore store) => StripCalls.GetColorGradient<LineRenderer>(store);

    /// handle line renderer, float
    private static void LineRenderer_SetStartWidth(MemoryStore store) =>
        Set(store, static (LineRenderer line, float value) => line.StartWidth = value);

    /// handle line renderer, float
    private static void LineRenderer_SetEndWidth(MemoryStore store) =>
        Set(store, static (LineRenderer line, float value) => line.EndWidth = value);

    /// handle line renderer, float
    private static void LineRenderer_SetWidthMultiplier(MemoryStore store) =>
        Set(store, static (LineRenderer line, float value) => line.WidthMultiplier = value);

    /// handle line renderer, int
    private static void LineRenderer_SetNumCornerVertices(MemoryStore store) =>
        Set(store, static (LineRenderer line, int value) => line.CornerVertices = value);

    /// handle line renderer, int
    private static void LineRenderer_SetNumCapVertices(MemoryStore store) =>
        Set(store, static (LineRenderer line, int value) => line.CapVertices = value);

    /// handle line renderer, bool
    private static void LineRenderer_SetUseWorldSpace(MemoryStore store) =>
        Set(store, static (LineRenderer line, bool value) => line.UseWorldSpace = value);

    /// handle line renderer, bool
    private static void LineRenderer_SetLoop(MemoryStore store) =>
        Set(store, static (LineRenderer line, bool value) => line.Loop = value);

    /// handle line renderer, colour
    private static void LineRenderer_SetStartColor(MemoryStore store) =>
        Set(store, static (LineRenderer line, Color value) => line.StartColor = value);

    /// handle line renderer, colour
    private static void LineRenderer_SetEndColor(MemoryStore store) =>
        Set(store, static (LineRenderer line, Color value) => line.EndColor = value);

    /// handle line renderer, int
    private static void LineRenderer_SetPositionCount(MemoryStore store) =>
        Set(store, static (LineRenderer line, int value) => line.PositionCount = value);

    /// handle line renderer, vector2
    private static void LineRenderer_SetTextureScale(MemoryStore store) =>
        Set(store, static (LineRenderer line, Vector2 value) => line.TextureScale = value);

    /// handle line renderer, float
    private static void LineRenderer_SetShadowBias(MemoryStore store) =>
        Set(store, static (LineRenderer line, float value) => line.ShadowBias = value);

    /// handle line renderer, bool
    private static void LineRenderer_SetGenerateLightingData(MemoryStore store) =>
        Set(store, static (LineRenderer line, bool value) => line.GenerateLightingData = value);

    /// handle line renderer, byte `LineAlignment`
    private static void LineRenderer_SetAlignment(MemoryStore store) =>
        Set(store, static (LineRenderer line, byte value) => line.Alignment = (LineAlignment)value);

    /// handle line renderer, byte `LineTextureMode`
    private static void LineRenderer_SetTextureMode(MemoryStore store) =>
        Set(store, static (LineRenderer line, byte value) => line.TextureMode = (LineTextureMode)value);

    /// handle line renderer, handle curve or 0
    private static void LineRenderer_SetWidthCurve(MemoryStore store) => StripCalls.SetWidthCurve<LineRenderer>(store);

    /// handle line renderer, handle gradient or 0
    private static void LineRenderer_SetColorGradient(MemoryStore store) => StripCalls.SetColorGradient<LineRenderer>(store);

    /// handle line renderer, float tolerance
    private static void LineRenderer_Simplify(MemoryStore store) =>
        Set(store, static (LineRenderer line, float tolerance) => line.Simplify(tolerance));

    /// handle line renderer, int index -> vector
    private static void LineRenderer_GetPosition(MemoryStore store) =>
        Ask(store, static (LineRenderer line, int index) => line.GetPosition(index));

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
