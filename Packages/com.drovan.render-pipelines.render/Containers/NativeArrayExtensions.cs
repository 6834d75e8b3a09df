using System.Runtime.CompilerServices;
using Engine.Jobs;

namespace Drovan.Rendering;

/// <summary>Access to large records in place. The index is not checked.</summary>
public static unsafe class NativeArrayExtensions
{
    public static ref readonly T UnsafeElementAt<T>(this NativeArray<T> array, int index) where T : unmanaged =>
        ref Unsafe.AsRef<T>(array.Pointer + index);

    public static ref T UnsafeElementAtMutable<T>(this NativeArray<T> array, int index) where T : unmanaged =>
        ref Unsafe.AsRef<T>(array.Pointer + index);
}
