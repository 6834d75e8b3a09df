using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Rendering;
using Tulk;

namespace Engine;

/// <summary>
/// Values of shader properties by id. Materials, property blocks and the global table have the same calls, apart from how
/// the table is named at their beginning.
/// </summary>
internal sealed class PropertyCalls(PropertyCalls.TableReader readTable)
{
    /// <summary>In bytes, what a shader's block of values holds. A material is copied with its arrays, on a canvas for each draw.</summary>
    private const int LargestArray = 64 << 10;

    internal delegate PropertySheet TableReader(ref EngineCall call);

    private delegate T ValueReader<T>(PropertySheet values, int property);

    internal void AddFloat(MethodSigCS set, MethodSigCS get) => Add(set, get, PropertyKind.Float, static (values, id) => values.GetFloat(id));

    internal void AddInteger(MethodSigCS set, MethodSigCS get) => Add(set, get, PropertyKind.Integer, static (values, id) => values.GetInteger(id));

    internal void AddVector(MethodSigCS set, MethodSigCS get) => Add(set, get, PropertyKind.Vector, static (values, id) => values.GetVector(id));

    internal void AddColor(MethodSigCS set, MethodSigCS get) => Add(set, get, PropertyKind.Color, static (values, id) => values.GetVector(id));

    internal void AddMatrix(MethodSigCS set, MethodSigCS get) => Add(set, get, PropertyKind.Matrix, static (values, id) => values.GetMatrix(id));

    internal void AddFloatArray(MethodSigCS set, MethodSigCS get) => AddArray<float>(set, get, PropertyKind.FloatArray);

    internal void AddVectorArray(MethodSigCS set, MethodSigCS get) => AddArray<Vector4>(set, get, PropertyKind.VectorArray);

    internal void AddColorArray(MethodSigCS set, MethodSigCS get) => AddArray<Vector4>(set, get, PropertyKind.Color);

    internal void AddMatrixArray(MethodSigCS set, MethodSigCS get) => AddArray<Matrix4x4>(set, get, PropertyKind.MatrixArray);

    /// <summary>Whether the table has a value for the property, of any kind or of one of the given ones.</summary>
    internal void AddHas(MethodSigCS id, params PropertyKind[] kinds) => EngineCalls.Add(id, (ref call) =>
    {
        PropertyKind kind = readTable(ref call)[call.Read<int>()].Kind;
        call.Answer(kinds.Length == 0 ? kind != PropertyKind.None : Array.IndexOf(kinds, kind) >= 0);
    });

    private void Add<T>(MethodSigCS set, MethodSigCS get, PropertyKind kind, ValueReader<T> read) where T : unmanaged
    {
        EngineCalls.Add(set, (ref call) =>
        {
            PropertySheet values = readTable(ref call);
            int property = call.Read<int>();
            values.Set(property, kind, call.Read<T>());
        });
        EngineCalls.Add(get, (ref call) => call.Answer(read(readTable(ref call), call.Read<int>())));
    }

    private void AddArray<T>(MethodSigCS set, MethodSigCS get, PropertyKind kind) where T : unmanaged
    {
        EngineCalls.Add(set, (ref call) =>
        {
            PropertySheet values = readTable(ref call);
            int property = call.Read<int>();
            ReadOnlySpan<T> array = call.ReadBlock<T>();
            if (MemoryMarshal.AsBytes(array).Length > LargestArray)
                throw new ArgumentException($"{array.Length} values are more than the {LargestArray >> 10} KB that a shader can read as an array.");
            values.SetArray(property, kind, array);
        });
        EngineCalls.Add(get, (ref call) => call.Answer(readTable(ref call).GetArray<T>(call.Read<int>())));
    }
}
