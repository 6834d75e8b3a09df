using Engine;
using Game.Client;
using Tulk;

namespace Game.Calls;

/// <summary>
/// Values that one object has in place of its material's, by the 8 bytes that come with the block's handle. A renderer
/// takes a copy: set the block again after a change.
/// </summary>
internal readonly record struct PropertyBlock(long NativeHandle)
{
    public bool IsEmpty => Call.To(MethodSigCS.MaterialPropertyBlock_GetIsEmpty).With(NativeHandle).Send().Read<bool>();

    public void Clear() => Call.To(MethodSigCS.MaterialPropertyBlock_Clear).With(NativeHandle).Send();

    public float GetFloat(int property) => Get<float>(MethodSigCS.MaterialPropertyBlock_GetFloat, property);

    public void SetFloat(int property, float value) => Set(MethodSigCS.MaterialPropertyBlock_SetFloat, property, value);

    public void SetColor(int property, Color value) => Set(MethodSigCS.MaterialPropertyBlock_SetColor, property, value);

    private T Get<T>(MethodSigCS id, int property) where T : unmanaged => Call.To(id).With(NativeHandle).With(property).Send().Read<T>();

    private void Set<T>(MethodSigCS id, int property, T value) where T : unmanaged => Call.To(id).With(NativeHandle).With(property).With(value).Send();
}
