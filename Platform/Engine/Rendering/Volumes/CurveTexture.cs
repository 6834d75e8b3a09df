namespace Engine.Rendering;

/// <summary>A curve as one row of numbers: the first texel holds its value at 0, the last one that at 1.</summary>
public sealed class CurveTexture : IDisposable
{
    private const int Width = 128;

    private Texture2D? _texture;
    private Keyframe[]? _bakedKeys;

    /// <summary>The texture, filled anew when the curve has other keys than last time.</summary>
    public Texture2D Bake(TextureCurveParameter parameter)
    {
        Keyframe[] keys = parameter.Value?.Keys ?? [];
        if (_texture != null && ReferenceEquals(keys, _bakedKeys))
            return _texture;
        if (_texture == null)
        {
            _texture = new Texture2D(Width, 1, TextureFormat.RHalf, mipCount: 1, linear: true)
            {
                Name = "Curve",
                HideFlags = HideFlags.HideAndDontSave,
                WrapMode = TextureWrapMode.Clamp,
            };
        }
        _bakedKeys = keys;
        AnimationCurve? curve = keys.Length == 0 ? null : parameter.Loops ? Closed(keys) : parameter.Value;
        for (int x = 0; x < Width; x++)
            _texture.SetPixel(x, 0, new Color(curve?.Evaluate(x / (Width - 1f)) ?? parameter.ZeroValue, 0, 0));
        _texture.Apply(updateMipmaps: false);
        return _texture;
    }

    public void Dispose()
    {
        EngineObject.Destroy(_texture);
        _texture = null;
    }

    /// <summary>With the last key once more before the beginning, and the first one behind the end.</summary>
    private static AnimationCurve Closed(Keyframe[] keys) =>
        new([keys[^1] with { Time = keys[^1].Time - 1 }, .. keys, keys[0] with { Time = keys[0].Time + 1 }]);
}
