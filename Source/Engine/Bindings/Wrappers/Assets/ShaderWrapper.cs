using Engine;

namespace Tulk;

public sealed class ShaderWrapper(Shader shader) : AssetWrapper(shader)
{
    public Shader? shader => obj as Shader;

    public override void Setup() => Setup(InvokerForScript.AssetShaderAlloc);
}

public static class ShaderWrapperExtension
{
    /// <summary>The twin, made on first use; 0 for none. This may call the script.</summary>
    public static LongPtr ToNativePointer(this Shader? shader) => AssetWrapper.PointerOf(shader, static a => new ShaderWrapper(a));
}
