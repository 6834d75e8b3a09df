using System.Numerics;
using Engine.UI;
using static Tulk.Impl.ComponentCalls<Engine.UI.CanvasScaler>;

namespace Tulk.Impl;

/// <summary>How canvases fit screens of different sizes.</summary>
public static partial class CanvasScalerImpl
{
    public static partial void Bind();

    /// handle canvas scaler -> int `UIScaleMode`
    private static void CanvasScaler_GetUIScaleMode(MemoryStore store) => Get(store, static scaler => scaler.UiScaleMode);

    /// handle canvas scaler -> float
    private static void CanvasScaler_GetReferencePixelsPerUnit(MemoryStore store) => Get(store, static scaler => scaler.ReferencePixelsPerUnit, 100);

    /// handle canvas scaler -> float
    private static void CanvasScaler_GetScaleFactor(MemoryStore store) => Get(store, static scaler => scaler.ScaleFactor, 1);

    /// handle canvas scaler -> vector2
    private static void CanvasScaler_GetReferenceResolution(MemoryStore store) => Get(store, static scaler => scaler.ReferenceResolution);

    /// handle canvas scaler -> int `ScreenMatchMode`
    private static void CanvasScaler_GetScreenMatchMode(MemoryStore store) => Get(store, static scaler => scaler.ScreenMatchMode);

    /// handle canvas scaler -> float
    private static void CanvasScaler_GetMatchWidthOrHeight(MemoryStore store) => Get(store, static scaler => scaler.MatchWidthOrHeight);

    /// handle canvas scaler -> int `PhysicalUnit`
    private static void CanvasScaler_GetPhysicalUnit(MemoryStore store) => Get(store, static scaler => scaler.PhysicalUnit);

    /// handle canvas scaler -> float
    private static void CanvasScaler_GetFallbackScreenDPI(MemoryStore store) => Get(store, static scaler => scaler.FallbackScreenDpi, 96);

    /// handle canvas scaler -> float
    private static void CanvasScaler_GetDefaultSpriteDPI(MemoryStore store) => Get(store, static scaler => scaler.DefaultSpriteDpi, 96);

    /// handle canvas scaler -> float
    private static void CanvasScaler_GetDynamicPixelsPerUnit(MemoryStore store) => Get(store, static scaler => scaler.DynamicPixelsPerUnit, 1);

    /// handle canvas scaler, int `UIScaleMode`
    private static void CanvasScaler_SetUIScaleMode(MemoryStore store) => Set<UIScaleMode>(store, static (scaler, value) => scaler.UiScaleMode = value);

    /// handle canvas scaler, float
    private static void CanvasScaler_SetReferencePixelsPerUnit(MemoryStore store) => Set<float>(store, static (scaler, value) => scaler.ReferencePixelsPerUnit = value);

    /// handle canvas scaler, float
    private static void CanvasScaler_SetScaleFactor(MemoryStore store) => Set<float>(store, static (scaler, value) => scaler.ScaleFactor = value);

    /// handle canvas scaler, vector2
    private static void CanvasScaler_SetReferenceResolution(MemoryStore store) => Set<Vector2>(store, static (scaler, value) => scaler.ReferenceResolution = value);

    /// handle canvas scaler, int `ScreenMatchMode`
    private static void CanvasScaler_SetScreenMatchMode(MemoryStore store) => Set<ScreenMatchMode>(store, static (scaler, value) => scaler.ScreenMatchMode = value);

    /// handle canvas scaler, float
    private static void CanvasScaler_SetMatchWidthOrHeight(MemoryStore store) => Set<float>(store, static (scaler, value) => scaler.MatchWidthOrHeight = value);

    /// handle canvas scaler, int `PhysicalUnit`
    private static void CanvasScaler_SetPhysicalUnit(MemoryStore store) => Set<PhysicalUnit>(store, static (scaler, value) => scaler.PhysicalUnit = value);

    /// handle canvas scaler, float
    private static void CanvasScaler_SetFallbackScreenDPI(MemoryStore store) => Set<float>(store, static (scaler, value) => scaler.FallbackScreenDpi = value);

    /// handle canvas scaler, float
    private static void CanvasScaler_SetDefaultSpriteDPI(MemoryStore store) => Set<float>(store, static (scaler, value) => scaler.DefaultSpriteDpi = value);

    /// handle canvas scaler, float
    private static void CanvasScaler_SetDynamicPixelsPerUnit(MemoryStore store) => Set<float>(store, static (scaler, value) => scaler.DynamicPixelsPerUnit = value);
}
