using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.UI;

/// <summary>A corner of a graphic's mesh: 108 bytes, as the script reads and writes it.</summary>
[StructLayout(LayoutKind.Sequential, Pack = 4)]
public struct UIVertex
{
    public Vector3 Position;
    public Vector3 Normal;
    public Vector4 Tangent;
    public Color32 Color;
    public Vector4 TexCoord0;
    public Vector4 TexCoord1;
    public Vector4 TexCoord2;
    public Vector4 TexCoord3;

    public static UIVertex Default { get; } = new()
    {
        Normal = new Vector3(0, 0, -1),
        Tangent = new Vector4(1, 0, 0, -1),
        Color = new Color32(255, 255, 255, 255),
    };
}
