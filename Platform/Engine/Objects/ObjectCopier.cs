using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// Instantiation: copies a tree of scene objects with the stored state of its components, leads references inside
/// the tree to the copies, and wakes the copy once it is whole.
/// </summary>
internal static class ObjectCopier
{
    private static readonly ConcurrentDictionary<Type, FieldInfo[]> Followed = new();

    internal static EngineObject Copy(EngineObject original, Transform? parent, bool worldPositionStays)
    {
        GameObject? source = original as GameObject ?? (original as Component)?.GameObjectOrNull;
        if (source is null)
        {
            EngineObject asset = original.CallCopyAsset();
            asset.Name = original.Name + "(Clone)";
            return asset;
        }

        var copies = new Dictionary<EngineObject, EngineObject>();
        GameObject root = CopyAsleep(source, copies);
        root.Name = source.Name + "(Clone)";
        if (source.SourceFile is { } template)
            root.KeepAssets(template);
        AssetSearch.KeepUsedFiles(root);
        root.Place(parent, worldPositionStays);
        return copies[original];
    }

    /// <summary>A whole copy that stands outside the scenes, as templates do.</summary>
    internal static GameObject CopyAsleep(GameObject source) => CopyAsleep(source, []);

    /// <summary>Copies the stored fields of one asset to another one of its type.</summary>
    internal static void CopyFields(EngineObject from, EngineObject to) => CopyFields(from, to, []);

    private static GameObject CopyAsleep(GameObject source, Dictionary<EngineObject, EngineObject> copies)
    {
        GameObject root = CopyTree(source, copies);
        foreach ((EngineObject from, EngineObject to) in copies)
        {
            if (from is Component)
                CopyFields(from, to, copies);
        }
        return root;
    }

    private static GameObject CopyTree(GameObject source, Dictionary<EngineObject, EngineObject> copies)
    {
        GameObject copy = source.CopyShell();
        copies.Add(source, copy);
        foreach (Component component in source.ComponentList)
            copies.Add(component, component is Transform ? copy.MatchTransform(component.GetType()) : copy.AttachAsleep(component.GetType()));
        copy.Transform.WrittenAngles = source.Transform.WrittenAngles; // most objects have none, and a stored field would cost each of them time
        foreach (Transform child in source.Transform)
            CopyTree(child.GameObject, copies).Transform.JoinAsleep(copy.Transform);
        return copy;
    }

    private static void CopyFields(object from, object to, Dictionary<EngineObject, EngineObject> copies)
    {
        (from as IStoredForm)?.BeforeStoring();
        foreach (FieldInfo field in SerializedFields.Of(from.GetType()))
            field.SetValue(to, CopyValue(field.GetValue(from), copies));
        (to as IStoredForm)?.AfterLoading();
    }

    private static object? CopyValue(object? value, Dictionary<EngineObject, EngineObject> copies)
    {
        switch (value)
        {
            case null or string:
                return value;
            case EngineObject reference:
                return copies.GetValueOrDefault(reference, reference);
            case Array array:
            {
                var copy = (Array)array.Clone();
                if (NeedsDeepCopy(array.GetType().GetElementType()!))
                {
                    for (int i = 0; i < copy.Length; i++)
                        copy.SetValue(CopyValue(array.GetValue(i), copies), i);
                }
                return copy;
            }
            case IDictionary table:
            {
                var copy = (IDictionary)Activator.CreateInstance(table.GetType())!;
                foreach (DictionaryEntry entry in table)
                    copy.Add(entry.Key, CopyValue(entry.Value, copies));
                return copy;
            }
            case IList list:
            {
                var copy = (IList)Activator.CreateInstance(list.GetType())!;
                foreach (object? item in list)
                    copy.Add(CopyValue(item, copies));
                return copy;
            }
        }

        Type type = value.GetType();
        if (type.IsValueType)
        {
            // The getter of the field, the array or the list has boxed it anew, so it is a copy already.
            foreach (FieldInfo field in FieldsToFollow(type))
                field.SetValue(value, CopyValue(field.GetValue(value), copies));
            return value;
        }

        object target = type.GetConstructor(Type.EmptyTypes) != null ? Activator.CreateInstance(type)! : RuntimeHelpers.GetUninitializedObject(type);
        CopyFields(value, target, copies);
        return target;
    }

    private static bool NeedsDeepCopy(Type type) =>
        type.IsValueType ? !type.IsPrimitive && !type.IsEnum && FieldsToFollow(type).Length > 0 : type != typeof(string);

    /// <summary>The fields of a value record that lead to something else. Such a record is stored whole, also what it keeps to itself.</summary>
    private static FieldInfo[] FieldsToFollow(Type record) => Followed.GetOrAdd(record, static type =>
    {
        const BindingFlags all = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
        return Array.FindAll(type.GetFields(all), field =>
            field.FieldType != type && SerializedFields.IsStorable(field.FieldType) && NeedsDeepCopy(field.FieldType));
    });
}
