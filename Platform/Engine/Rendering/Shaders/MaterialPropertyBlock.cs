/*
 * Wraps a PropertySheet of values by property id, with typed setters that store raw bits along
 * with their kind. The block can also be known by a number: the first read of NativeHandle
 * registers it with PropertyBlockHandles, whose table then holds a reference until
 * ReleaseNativeHandle. That table is for the main thread, so the handle members are too.
 */
using System.Numerics;

namespace Engine.Rendering;

/// <summary>Shader values for one object, which take precedence over those of its material.</summary>
public sealed class MaterialPropertyBlock
{
    private long _nativeHandle;

    /// <summary>
    /// The block's name for callers outside of the process's managed part, never 0. It keeps the block in memory until
    /// <see cref="ReleaseNativeHandle"/>.
    /// </summary>
    public long NativeHandle
    {
        get
        {
            // Registered on first demand only. Place 1 on its first use gives 1 << 32 | 1 =
            // 4294967297; uses count from 1, so 0 can mean "none yet".
            if (_nativeHandle == 0)
                _nativeHandle = PropertyBlockHandles.Add(this);
            return _nativeHandle;
        }
    }

    internal PropertySheet Values { get; } = new();

    public bool IsEmpty => Values.Count == 0;

    public void Clear() => Values.Clear();

    public bool HasProperty(int id) => Values[id].IsSet;

    public void SetFloat(int id, float value) => Values.Set(id, PropertyKind.Float, value);

    public void SetInteger(int id, int value) => Values.Set(id, PropertyKind.Integer, value);

    public void SetVector(int id, Vector4 value) => Values.Set(id, PropertyKind.Vector, value);

    public void SetColor(int id, Color value) => Values.Set(id, PropertyKind.Color, value);

    public void SetMatrix(int id, in Matrix4x4 value) => Values.Set(id, PropertyKind.Matrix, value);

    public void SetFloatArray(int id, ReadOnlySpan<float> values) => Values.SetArray(id, PropertyKind.FloatArray, values);

    public void SetMatrixArray(int id, ReadOnlySpan<Matrix4x4> values) => Values.SetArray(id, PropertyKind.MatrixArray, values);

    /// <summary>
    /// A null texture still makes an entry: HasProperty is then true and IsEmpty false, while
    /// GetTexture returns null.
    /// </summary>
    public void SetTexture(int id, Texture? value, RenderTextureSubElement element = RenderTextureSubElement.Default) =>
        Values.SetResource(id, PropertyKind.Texture, value, [(uint)element]);

    public void SetBuffer(int id, GraphicsBuffer? value) => Values.SetResource(id, PropertyKind.Buffer, value);

    /// <summary>
    /// An unset id gives 0, and a value stored as an integer is converted, so 3 comes back as 3.0.
    /// </summary>
    public float GetFloat(int id) => Values.GetFloat(id);

    public Vector4 GetVector(int id) => Values.GetVector(id);

    public Color GetColor(int id) => Color.FromVector4(Values.GetVector(id));

    public Texture? GetTexture(int id) => Values[id].Resource as Texture is { IsDestroyed: false } texture ? texture : null;

    public void ReleaseNativeHandle()
    {
        // Without a handle this does nothing, as place 0 holds no block. A later read of
        // NativeHandle registers anew under another number.
        PropertyBlockHandles.Remove(_nativeHandle);
        _nativeHandle = 0;
    }

    public void CopyFrom(MaterialPropertyBlock source)
    {
        // The sheet's CopyFrom only merges, so values that the source lacks must be cleared first.
        Values.Clear();
        Values.CopyFrom(source.Values);
    }
}
