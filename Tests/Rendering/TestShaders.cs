/*
 * Turns shader text into engine objects by way of a temporary file, because ShaderFile reads from
 * a path, and deletes the file again even when reading throws. FullScreenMaterial builds its text
 * around FullScreen and passes it to Make; DrawFullScreen then draws with such a material.
 */
using Engine;
using Engine.Rendering;

namespace Tests.Rendering;

/// <summary>Shaders from text, and the drawing of one triangle over a whole target with them.</summary>
internal static class TestShaders
{
    /// <summary>
    /// Vertices 0, 1 and 2 land on (-1, -1), (-1, 3) and (3, -1), a triangle that contains the
    /// whole square from -1 to 1. The empty last line lets the declarations start on a line of
    /// their own.
    /// </summary>
    private const string FullScreen = """
        @vertex
        void main() { gl_Position = vec4(vec2(gl_VertexID >> 1, gl_VertexID & 1) * 4.0 - 1.0, 0.0, 1.0); }
        @fragment
        layout(location = 0) out vec4 color;

        """;

    internal static Shader Make(string text)
    {
        string path = Write(text, ".shader");
        try
        {
            return new Shader(ShaderFile.ReadShader(path, ShaderLibrary.Folder));
        }
        finally
        {
            File.Delete(path);
        }
    }

    /// <summary>Declarations and a fragment's code, which sets color.</summary>
    internal static Material FullScreenMaterial(string properties, string declarations, string code) =>
        new(Make($"@shader Test\n{properties}\n@pass One\n@cull Off\n@depth nowrite Always\n{FullScreen}{declarations}\nvoid main() {{ {code} }}\n"));

    internal static ComputeShader MakeCompute(string text)
    {
        string path = Write(text, ".compute");
        try
        {
            return new ComputeShader(ShaderFile.ReadCompute(path, ShaderLibrary.Folder));
        }
        finally
        {
            File.Delete(path);
        }
    }

    /// <summary>
    /// Three vertices without a mesh: the shader must work out positions from gl_VertexID.
    /// </summary>
    internal static void DrawFullScreen(this CommandBuffer commands, Material material, MaterialPropertyBlock? values = null) =>
        commands.DrawProcedural(System.Numerics.Matrix4x4.Identity, material, 0, MeshTopology.Triangles, 3, 1, values);

    /// <summary>Records commands and does them at once.</summary>
    internal static void Run(Action<CommandBuffer> record)
    {
        CommandBuffer commands = CommandBuffer.Get();
        record(commands);
        Graphics.Execute(commands);
        commands.Release();
    }

    private static string Write(string text, string extension)
    {
        // A fresh GUID keeps tests that run side by side from sharing a file.
        string path = Path.Combine(Path.GetTempPath(), Guid.NewGuid().ToString("N") + extension);
        File.WriteAllText(path, text);
        return path;
    }
}
