/*
 * Pairs a shader property name with its kind and turns the name into an id on first use.
 */
using Engine;

namespace Sorrel;

/// <summary>A value of a material that is animated.</summary>
[Serializable]
public sealed class AnimatableProperty
{
    [Serialized] internal string m_Name = "";
    [Serialized] internal int m_Type = (int)Kind.Vector;
    private int _id = -1;

    public enum Kind
    {
        Color = 0,
        Vector = 1,
        Float = 2,
        Range = 3,
        Texture = 4,
    }

    /// <summary>
    /// Kept once positive, so a later change of m_Name is not seen.
    /// </summary>
    public int id => _id > 0 ? _id : _id = Shader.PropertyToId(m_Name);

    public Kind type => (Kind)m_Type;
}
