namespace Engine;

/// <summary>Plain textures that are always there. Each stays the same object until somebody destroys it.</summary>
public sealed partial class Texture2D
{
    private static readonly Texture2D?[] BuiltIn = new Texture2D?[6];

    public static Texture2D White => GetBuiltIn(0, "White", Color.White);

    public static Texture2D Black => GetBuiltIn(1, "Black", Color.Clear);

    public static Texture2D Red => GetBuiltIn(2, "Red", new Color(1, 0, 0));

    public static Texture2D Gray => GetBuiltIn(3, "Gray", new Color(0.5f, 0.5f, 0.5f, 0.5f));

    /// <summary>Half of full light, as a number that is not decoded.</summary>
    public static Texture2D LinearGray => GetBuiltIn(4, "LinearGray", new Color(0.5f, 0.5f, 0.5f, 0.5f), linear: true);

    /// <summary>A normal map without bumps.</summary>
    public static Texture2D Normal => GetBuiltIn(5, "Normal", new Color(0.5f, 0.5f, 1), linear: true);

    private static Texture2D GetBuiltIn(int index, string name, Color color, bool linear = false)
    {
        if (BuiltIn[index] is { IsDestroyed: false } known)
            return known;
        var texture = new Texture2D(4, 4, TextureFormat.Rgba32, mipCount: 1, linear) { Name = name };
        Span<Color> colors = stackalloc Color[16];
        colors.Fill(color);
        texture.SetPixels(colors);
        texture.Apply(updateMipmaps: false);
        return BuiltIn[index] = texture;
    }
}
