using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// Instantiation: copies a tree of scene objects with the stored state of its components, leads references inside
/// the tree to the copies, and wakes the copy once it is whole.
/// </summary>
internal static class ObjectCopier
{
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
        if (type.IsValueType && !NeedsDeepCopy(type))
            return value; // boxed anew by the field's getter, so it is a copy already

        object target = type.IsValueType ? RuntimeHelpers.GetObjectValue(value)! : RuntimeHelpers.GetUninitializedObject(type);
        if (!type.IsValueType && type.GetConstructor(Type.EmptyTypes) != null)
            target = Activator.CreateInstance(type)!;
        CopyFields(value, target, copies);
        return target;
    }

    private static bool NeedsDeepCopy(Type type)
    {
        if (type.IsPrimitive || type.IsEnum || type == typeof(string))
            return false;
        if (!type.IsValueType)
            return true;
        foreach (FieldInfo field in SerializedFields.Of(type))
        {
            if (field.FieldType != type && NeedsDeepCopy(field.FieldType))
                return true;
        }
        return false;
    }
}
