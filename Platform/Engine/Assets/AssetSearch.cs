using System.Collections;
using System.Reflection;

namespace Engine;

/// <summary>
/// Finds the assets that scene objects use, and lets each object keep their files until it ends: then it does not matter
/// where the object is moved, or what becomes of the scene or the template that it came with. Main thread only.
/// </summary>
internal sealed class AssetSearch
{
    private static readonly AssetSearch Shared = new();
    private static readonly Dictionary<Type, FieldInfo[]> FieldsByType = [];

    private readonly HashSet<object> _seen = new(ReferenceEqualityComparer.Instance);
    private readonly List<AssetFile> _found = [];

    /// <summary>Each object of a tree keeps the files of the assets that it uses now.</summary>
    /// <param name="among">Only these files count; null for all.</param>
    internal static void KeepUsedFiles(GameObject root, HashSet<AssetFile>? among = null)
    {
        foreach (Component component in root.ComponentList)
            component.NameAssets(Shared);
        foreach (AssetFile file in Shared._found)
        {
            if (among is null || among.Contains(file))
                root.KeepAssets(file);
        }
        Shared._found.Clear();
        Shared._seen.Clear();
        foreach (Transform child in root.Transform)
            KeepUsedFiles(child.GameObject, among);
    }

    /// <summary>Takes an asset, or anything that may lead to some.</summary>
    internal void Add(object? value)
    {
        switch (value)
        {
            case null or EngineObject { IsDestroyed: true }:
                break;
            case EngineObject { SourceFile: { } file }:
                _found.Add(file); // what that asset uses, its file keeps
                break;
            case Component component:
                Add(component.GameObjectOrNull);
                break;
            case GameObject other:
                if (other.IsTemplate && other.Transform.Root.GameObject.SourceFile is { } template)
                    _found.Add(template);
                break;
            case EngineObject madeAtRunTime:
                if (_seen.Add(madeAtRunTime))
                    madeAtRunTime.NameAssets(this);
                break;
            case IDictionary table:
                foreach (object? item in table.Values)
                    Add(item);
                break;
            case IList list:
                for (int i = 0; i < list.Count; i++)
                    Add(list[i]);
                break;
            default:
                if (value is ValueType || _seen.Add(value))
                    AddFieldsOf(value);
                break;
        }
    }

    internal void AddFieldsOf(object holder)
    {
        foreach (FieldInfo field in FieldsOf(holder.GetType()))
            Add(field.GetValue(holder));
    }

    /// <summary>The stored fields that may lead to an asset. A value record is stored whole.</summary>
    private static FieldInfo[] FieldsOf(Type type)
    {
        if (FieldsByType.TryGetValue(type, out FieldInfo[]? known))
            return known;
        FieldInfo[] stored = type.IsValueType
            ? Array.FindAll(type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic), static f => SerializedFields.IsStorable(f.FieldType))
            : SerializedFields.Of(type);
        FieldsByType[type] = stored; // for a record that holds a list of its own kind
        return FieldsByType[type] = Array.FindAll(stored, static f => MayLeadToAsset(f.FieldType));
    }

    private static bool MayLeadToAsset(Type type)
    {
        if (type.IsPrimitive || type.IsEnum || type == typeof(string))
            return false;
        if (type.IsArray)
            return MayLeadToAsset(type.GetElementType()!);
        if (type.IsValueType)
            return FieldsOf(type).Length > 0;
        return !type.IsGenericType || !type.IsAssignableTo(typeof(ICollection)) || MayLeadToAsset(type.GetGenericArguments()[^1]);
    }
}
