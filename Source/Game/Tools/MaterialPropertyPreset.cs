using System.Numerics;
using Engine;
using Engine.Rendering;

namespace DrovanTools;

/// <summary>Values that an authoring tool sets on materials. Only stored.</summary>
public sealed class MaterialPropertyPreset : SettingsAsset
{
    public List<MatPropertyEntry> entries = [];
}

/// <summary>Its type says which of the values counts.</summary>
[Serializable]
public sealed class MatPropertyEntry
{
    public string propertyName = "_BaseColor";
    public MatPropertyType type = MatPropertyType.Color;
    public float floatValue = 1;
    public int intValue = 1;
    public Color colorValue = Color.White;
    public Vector4 vectorValue;
    public Texture? textureValue;
    public bool keywordValue = true;
}

public enum MatPropertyType
{
    Float = 0,
    Int = 1,
    Color = 2,
    Vector = 3,
    Texture = 4,
    Keyword = 5,
}
