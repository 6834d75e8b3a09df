using System.Collections;
using System.Globalization;
using System.Numerics;
using System.Reflection;

namespace Engine;

/// <summary>Finds the object that a value of a content file means: by key, by its name in the file, or written in place.</summary>
internal interface IContentReferences
{
    EngineObject? Find(ContentNode node, Type type);
}

/// <summary>A record that content can also give as a number, a text or a list, instead of field by field.</summary>
internal interface IShortContent
{
    void ReadShort(ContentNode node);
}

/// <summary>A record whose fields can be wrong together, though each is right by itself.</summary>
internal interface ICheckedContent
{
    /// <summary>On any thread, with the node that the fields were read from: an error names its place.</summary>
    void Check(ContentNode node);
}

/// <summary>Turns values of content files into those of fields.</summary>
internal static class ContentValues
{
    internal const string ClassField = "class";

    /// <summary>A name by which other places of the same file refer to the object, with a # before it.</summary>
    internal const string IdField = "$id";

    internal static object? Read(ContentNode node, Type type, IContentReferences references)
    {
        if (typeof(EngineObject).IsAssignableFrom(type))
            return node.Kind == ContentKind.Null ? null : references.Find(node, type);
        if (node.Kind == ContentKind.Null && !type.IsValueType)
            return null;
        if (Nullable.GetUnderlyingType(type) is { } inner)
            return node.Kind == ContentKind.Null ? null : Read(node, inner, references);
        if (type.IsEnum)
            return ReadEnum(node, type);
        if (type.IsArray)
            return ReadArray(node, type.GetElementType()!, references);
        if (typeof(IDictionary).IsAssignableFrom(type))
            return ReadTable(node, type, references);
        if (typeof(IList).IsAssignableFrom(type))
            return ReadList(node, type, references);
        return Type.GetTypeCode(type) switch
        {
            TypeCode.String => node.AsText(),
            TypeCode.Boolean => node.AsBoolean(),
            TypeCode.Char => node.AsText() is [var only] ? only : throw node.Error("one character is expected"),
            TypeCode.Byte => node.AsNumber<byte>(),
            TypeCode.SByte => node.AsNumber<sbyte>(),
            TypeCode.Int16 => node.AsNumber<short>(),
            TypeCode.UInt16 => node.AsNumber<ushort>(),
            TypeCode.Int32 => node.AsNumber<int>(),
            TypeCode.UInt32 => node.AsNumber<uint>(),
            TypeCode.Int64 => node.AsNumber<long>(),
            TypeCode.UInt64 => node.AsNumber<ulong>(),
            TypeCode.Single => node.AsNumber<float>(),
            TypeCode.Double => node.AsNumber<double>(),
            _ => ReadRecord(node, type, references),
        };
    }

    /// <summary>Fills the fields of a component, an asset or a record by name.</summary>
    internal static void Fill(object target, ContentNode node, IContentReferences references)
    {
        foreach (ContentNode item in node.Expect(ContentKind.Object).Items)
        {
            if (item.Name is ClassField or IdField)
                continue;
            StoredMember member = FindMember(target.GetType(), item);
            object? value = Read(item, member.Type, references);
            try
            {
                member.Set(target, value);
            }
            catch (TargetInvocationException refused)
            {
                throw item.Error(refused.InnerException!.Message.TrimEnd('.'));
            }
        }
    }

    /// <summary>Reads the fields as <see cref="Fill"/> would, without an object: any thread, finds slips and references.</summary>
    internal static void Check(Type type, ContentNode node, IContentReferences references)
    {
        foreach (ContentNode item in node.Expect(ContentKind.Object).Items)
        {
            if (item.Name is not (ClassField or IdField))
                Read(item, FindMember(type, item).Type, references);
        }
    }

    /// <summary>The class that an object of the file names.</summary>
    internal static Type ReadClass(ContentNode node, Type expected)
    {
        ContentNode name = node.Get(ClassField);
        Type type = ContentTypes.Find(name.AsText()) ?? throw name.Error($"there is no class '{name.AsText()}'");
        return expected.IsAssignableFrom(type) ? type : throw name.Error($"a {expected.Name} is expected, {type.Name} is none");
    }

    private static StoredMember FindMember(Type type, ContentNode item) =>
        StoredMembers.Of(type).TryGetValue(item.Name, out StoredMember? member)
            ? member
            : throw item.Error($"{type.Name} has no stored field of this name; it has {string.Join(", ", ListForContent(type))}");

    /// <summary>Without the private fields that stand behind a property.</summary>
    private static IEnumerable<string> ListForContent(Type type)
    {
        Dictionary<string, StoredMember> members = StoredMembers.Of(type);
        return members.Keys.Where(name => name[0] != '_' || !members.ContainsKey(char.ToUpperInvariant(name[1]) + name[2..]));
    }

    internal static Vector3 ReadVector3(ContentNode node) => new(node.AsFloats(3));

    /// <summary>Three angles in degrees, or the four numbers of a quaternion.</summary>
    internal static Quaternion ReadRotation(ContentNode node) => node.AsFloats(3, 4) switch
    {
        [var x, var y, var z] => Rotation.FromEuler(new Vector3(x, y, z)),
        var q => Rotation.Normalize(new Quaternion(q[0], q[1], q[2], q[3])),
    };

    /// <summary>Three or four numbers, or a text of six or eight hexadecimal digits behind a #.</summary>
    internal static Color ReadColor(ContentNode node)
    {
        if (node.Kind == ContentKind.List)
        {
            float[] parts = node.AsFloats(3, 4);
            return new Color(parts[0], parts[1], parts[2], parts.Length == 4 ? parts[3] : 1);
        }
        string text = node.AsText();
        if (text.Length is not (7 or 9) || text[0] != '#'
            || !uint.TryParse(text.AsSpan(1), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint digits))
            throw node.Error($"'{text}' is no colour: # and six or eight hexadecimal digits are expected");
        if (text.Length == 7)
            digits = digits << 8 | 0xFF;
        return new Color32((byte)(digits >> 24), (byte)(digits >> 16), (byte)(digits >> 8), (byte)digits);
    }

    internal static T ReadEnum<T>(ContentNode node) where T : struct, Enum => (T)ReadEnum(node, typeof(T));

    private static object ReadEnum(ContentNode node, Type type)
    {
        string text = node.Kind == ContentKind.List
            ? string.Join(',', node.Items.Select(static i => i.AsText()))
            : node.AsText();
        return Enum.TryParse(type, text, out object? value) && (char.IsAsciiLetter(text[0]) || text[0] == '_') // numbers are no names
            ? value
            : throw node.Error($"'{text}' is none of {string.Join(", ", Enum.GetNames(type))}");
    }

    private static Array ReadArray(ContentNode node, Type itemType, IContentReferences references)
    {
        IReadOnlyList<ContentNode> items = node.Expect(ContentKind.List).Items;
        var array = Array.CreateInstance(itemType, items.Count);
        for (int i = 0; i < items.Count; i++)
            array.SetValue(Read(items[i], itemType, references), i);
        return array;
    }

    private static IList ReadList(ContentNode node, Type type, IContentReferences references)
    {
        var list = (IList)Activator.CreateInstance(type)!;
        foreach (ContentNode item in node.Expect(ContentKind.List).Items)
            list.Add(Read(item, type.GetGenericArguments()[0], references));
        return list;
    }

    /// <summary>An object whose fields are the keys: texts, whole numbers or names of an enumeration.</summary>
    private static IDictionary ReadTable(ContentNode node, Type type, IContentReferences references)
    {
        Type[] types = type.GetGenericArguments();
        var table = (IDictionary)Activator.CreateInstance(type)!;
        foreach (ContentNode item in node.Expect(ContentKind.Object).Items)
        {
            ContentNode key = item.NameAs(types[0].IsPrimitive ? ContentKind.Number : ContentKind.Text);
            table[Read(key, types[0], references)!] = Read(item, types[1], references);
        }
        return table;
    }

    private static object ReadRecord(ContentNode node, Type type, IContentReferences references)
    {
        if (type == typeof(Vector2))
            return new Vector2(node.AsFloats(2));
        if (type == typeof(Vector3))
            return ReadVector3(node);
        if (type == typeof(Vector4))
            return new Vector4(node.AsFloats(4));
        if (type == typeof(Quaternion))
            return ReadRotation(node);
        if (type == typeof(Color))
            return ReadColor(node);
        if (type == typeof(Color32))
            return (Color32)ReadColor(node);
        if (type == typeof(Rect))
            return node.AsFloats(4) is var r ? new Rect(r[0], r[1], r[2], r[3]) : default;

        object record = Activator.CreateInstance(type, nonPublic: true)!;
        if (node.Kind != ContentKind.Object && record is IShortContent brief)
            brief.ReadShort(node);
        else
            Fill(record, node, references);
        (record as ICheckedContent)?.Check(node);
        (record as IStoredForm)?.AfterLoading();
        return record;
    }
}
