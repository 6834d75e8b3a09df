/*
 * Turns a command stream into text, one line per command. List walks the stream with a reader;
 * Print looks up the printer for the current kind, then appends what stands outside the arguments:
 * value words, colour attachments and objects. The printer table is built by reflection over the
 * command structs, so a new struct that implements ICommand is printed without a change here.
 */
using System.Globalization;
using System.Runtime.InteropServices;
using System.Text;

namespace Engine.Rendering;

/// <summary>Prints recorded commands.</summary>
internal static class CommandListing
{
    private delegate string Printer(in CommandStream.Reader reader);

    /// <summary>
    /// Filled once, before the first lookup. A kind that no struct reports has no entry, and Print
    /// throws when it meets one.
    /// </summary>
    private static readonly Dictionary<CommandKind, Printer> Printers = FindPrinters();

    internal static IReadOnlyList<string> List(CommandStream stream)
    {
        var lines = new List<string>(stream.Count);
        CommandStream.Reader reader = stream.Read();
        while (reader.Next())
            lines.Add(Print(reader));
        return lines;
    }

    private static string Print(in CommandStream.Reader reader)
    {
        var line = new StringBuilder(Printers[reader.Kind](reader));
        if (reader.Kind is CommandKind.SetGlobalValue or CommandKind.SetComputeValue)
            line.Append(" = ").Append(PrintValue(reader));
        if (reader.Kind == CommandKind.SetRenderTarget)
        {
            foreach (RenderTargetAttachment color in MemoryMarshal.Cast<byte, RenderTargetAttachment>(reader.Data))
                line.Append(' ').Append(color);
        }
        foreach (object? item in reader.Objects)
        {
            // A slot can be null: AddWithValues stores its two leading objects even when they are
            // missing.
            if (item is not null)
                line.Append(' ').Append(item);
        }
        return line.ToString();
    }

    /// <summary>
    /// Reads the data as 32-bit words, signed integers for Integer and floats for the other kinds.
    /// A vector (1, 0, 0, 1) gives "1, 0, 0, 1".
    /// </summary>
    private static string PrintValue(in CommandStream.Reader reader)
    {
        PropertyKind kind = reader.Kind == CommandKind.SetGlobalValue
            ? reader.Arguments<SetGlobalValue>().Type
            : reader.Arguments<SetComputeValue>().Type;
        var text = new StringBuilder();
        foreach (uint word in MemoryMarshal.Cast<byte, uint>(reader.Data))
        {
            if (text.Length > 0)
                text.Append(", ");
            if (kind == PropertyKind.Integer)
                text.Append(CultureInfo.InvariantCulture, $"{(int)word}");
            else
                text.Append(CultureInfo.InvariantCulture, $"{BitConverter.UInt32BitsToSingle(word)}");
        }
        return text.ToString();
    }

    private static Dictionary<CommandKind, Printer> FindPrinters()
    {
        var printers = new Dictionary<CommandKind, Printer>();
        System.Reflection.MethodInfo generic = typeof(CommandListing).GetMethod(nameof(Register), System.Reflection.BindingFlags.Static | System.Reflection.BindingFlags.NonPublic)!;
        foreach (Type type in typeof(ICommand).Assembly.GetTypes())
        {
            // The value type test leaves out the interface itself, which cannot stand for T in
            // Register.
            if (type.IsValueType && typeof(ICommand).IsAssignableFrom(type))
                generic.MakeGenericMethod(type).Invoke(null, [printers]);
        }
        return printers;
    }

    /// <summary>
    /// Add throws on a repeated key, so two structs must not share a Kind.
    /// </summary>
    private static void Register<T>(Dictionary<CommandKind, Printer> printers) where T : unmanaged, ICommand =>
        printers.Add(T.Kind, static (in CommandStream.Reader reader) => reader.Arguments<T>().ToString()!);
}
