/*
 * Registers the calls on material property blocks, which are found by a native handle instead of
 * an instance id. The handlers start by reading that handle through Read, which insists on a
 * block, while ReadOptional lets other callers accept none. Getting, setting and testing values is
 * left to PropertyCalls, which receives a delegate that leads from the call to the block's Values.
 */
using Engine.Rendering;
using Tulk;

namespace Engine;

/// <summary>Property blocks, which the script names by the native handle that it got with them.</summary>
internal static class PropertyBlockCalls
{
    internal static void Add()
    {
        EngineCalls.Add(MethodSigCS.MaterialPropertyBlock_GetIsEmpty, static (ref call) => call.Answer(Read(ref call).IsEmpty));
        EngineCalls.Add(MethodSigCS.MaterialPropertyBlock_Clear, static (ref call) => Read(ref call).Clear());

        // The delegate runs at the start of each value call and uses up the handle, so the
        // property id is the next thing read.
        var values = new PropertyCalls(static (ref call) => Read(ref call).Values);
        values.AddFloat(MethodSigCS.MaterialPropertyBlock_SetFloat, MethodSigCS.MaterialPropertyBlock_GetFloat);
        values.AddInteger(MethodSigCS.MaterialPropertyBlock_SetInteger, MethodSigCS.MaterialPropertyBlock_GetInteger);
        values.AddVector(MethodSigCS.MaterialPropertyBlock_SetVector, MethodSigCS.MaterialPropertyBlock_GetVector);
        values.AddColor(MethodSigCS.MaterialPropertyBlock_SetColor, MethodSigCS.MaterialPropertyBlock_GetColor);
        values.AddMatrix(MethodSigCS.MaterialPropertyBlock_SetMatrix, MethodSigCS.MaterialPropertyBlock_GetMatrix);
        values.AddFloatArray(MethodSigCS.MaterialPropertyBlock_SetFloatArray, MethodSigCS.MaterialPropertyBlock_GetFloatArray);
        values.AddVectorArray(MethodSigCS.MaterialPropertyBlock_SetVectorArray, MethodSigCS.MaterialPropertyBlock_GetVectorArray);
        values.AddMatrixArray(MethodSigCS.MaterialPropertyBlock_SetMatrixArray, MethodSigCS.MaterialPropertyBlock_GetMatrixArray);
        // Without kinds, a value of any kind but None counts.
        values.AddHas(MethodSigCS.MaterialPropertyBlock_HasProperty);
        // An array counts as well: after SetFloatArray, HasFloat answers true for that property.
        values.AddHas(MethodSigCS.MaterialPropertyBlock_HasFloat, PropertyKind.Float, PropertyKind.FloatArray);
        values.AddHas(MethodSigCS.MaterialPropertyBlock_HasInteger, PropertyKind.Integer);
        values.AddHas(MethodSigCS.MaterialPropertyBlock_HasTexture, PropertyKind.Texture);
        values.AddHas(MethodSigCS.MaterialPropertyBlock_HasMatrix, PropertyKind.Matrix, PropertyKind.MatrixArray);
        values.AddHas(MethodSigCS.MaterialPropertyBlock_HasVector, PropertyKind.Vector, PropertyKind.VectorArray);
        // Color is a kind of its own, so a value stored by SetColor is found here but not by
        // HasVector.
        values.AddHas(MethodSigCS.MaterialPropertyBlock_HasColor, PropertyKind.Color);
        values.AddHas(MethodSigCS.MaterialPropertyBlock_HasBuffer, PropertyKind.Buffer);
    }

    /// <summary>Null for the handle 0.</summary>
    internal static MaterialPropertyBlock? ReadOptional(ref EngineCall call)
    {
        long handle = call.Read<long>();
        if (handle == 0)
            return null;
        // Only 0 means "no block". Another handle that is not found is an error, so the caller
        // cannot mistake it for an omitted block.
        return PropertyBlockHandles.Find(handle) ?? throw new ArgumentException($"The script named {handle:X}, which is no property block.");
    }

    /// <summary>
    /// For calls that need a block: turns the null of handle 0 into an exception.
    /// </summary>
    private static MaterialPropertyBlock Read(ref EngineCall call) =>
        ReadOptional(ref call) ?? throw new ArgumentException("The script named no property block.");
}
