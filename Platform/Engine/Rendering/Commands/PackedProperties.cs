using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine.Rendering;

/// <summary>
/// The values of a property block as bytes within a command, so that the block can change after it was recorded. The
/// resources stand beside the bytes in the same order.
/// </summary>
internal static class PackedProperties
{
    private readonly record struct Item(int Id, PropertyKind Kind, int ByteCount);

    internal static int SizeOf(PropertySheet values)
    {
        int size = 0;
        for (int i = 0; i < values.Count; i++)
            size += Unsafe.SizeOf<Item>() + values[values.IdAt(i)].Words.Length * sizeof(uint);
        return size;
    }

    internal static void Write(PropertySheet values, Span<byte> target)
    {
        for (int i = 0; i < values.Count; i++)
        {
            int id = values.IdAt(i);
            PropertyValue value = values[id];
            ReadOnlySpan<byte> bytes = MemoryMarshal.AsBytes(value.Words);
            MemoryMarshal.Write(target, new Item(id, value.Kind, bytes.Length));
            bytes.CopyTo(target[Unsafe.SizeOf<Item>()..]);
            target = target[(Unsafe.SizeOf<Item>() + bytes.Length)..];
        }
    }

    internal static void Read(ReadOnlySpan<byte> source, ReadOnlySpan<object?> resources, PropertySheet values)
    {
        values.Clear();
        for (int i = 0; !source.IsEmpty; i++)
        {
            var item = MemoryMarshal.Read<Item>(source);
            source = source[Unsafe.SizeOf<Item>()..];
            if (item.Kind != PropertyKind.None)
                values.Set(item.Id, new PropertyValue(item.Kind, MemoryMarshal.Cast<byte, uint>(source[..item.ByteCount]), resources[i], 0));
            source = source[item.ByteCount..];
        }
    }
}
