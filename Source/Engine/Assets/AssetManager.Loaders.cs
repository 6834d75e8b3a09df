/*
 * Maps each class of engine asset to a method that returns the wrapper the script works with.
 * Initialization fills the loader table with one method per class, and all of these methods hand
 * over to FindOrMake, which reuses a known wrapper or makes a new one. The new_load flag tells the
 * caller which of the two happened. A further class needs both a Load method and an entry in the
 * table.
 */
using Drovan.Rendering;
using Engine;
using Tulk.Impl;

namespace Tulk;

/// <summary>The classes of assets that the script can load by key.</summary>
public static partial class AssetManager
{
    /// <summary>
    /// Application.OnEngineStart calls this before ManagedInvokeBridge.Setup, so the table is
    /// filled before the script can ask for an asset.
    /// </summary>
    public static void Initialization()
    {
        // The key is the exact type, and the method beside it must test for that same type. With a
        // mismatched pair FindOrMake would reject the object and return null.
        loader[typeof(GameObject)] = Load_Prefab;
        loader[typeof(Material)] = Load_Material;
        loader[typeof(Mesh)] = Load_Mesh;
        loader[typeof(Texture2D)] = Load_Tex2D;
        loader[typeof(Texture3D)] = Load_Tex3D;
        loader[typeof(Sprite)] = Load_Sprite;
        loader[typeof(DrovanRenderPipelineAsset)] = Load_RenderPipelineAsset;
        loader[typeof(Cubemap)] = Load_Cubemap;
        loader[typeof(RenderTexture)] = Load_RT;
        loader[typeof(TextAsset)] = Load_TextAsset;
        loader[typeof(Font)] = Load_Font;
        // A class of its own beside Font, with another wrapper, so a request for one kind of font
        // does not reach the other's loader.
        loader[typeof(DistanceFieldFont)] = Load_TMPFont;
        loader[typeof(VideoClip)] = Load_VideoClip;
        loader[typeof(Shader)] = Load_Shader;
        loader[typeof(AnimatorController)] = Load_RTAnimatorController;
        // Has its own key although its wrapper is handled as an RTAnimatorControllerWrapper, as
        // for the plain controller.
        loader[typeof(AnimatorOverrideController)] = Load_AnimatorOverrideController;
        loader[typeof(LightProbes)] = Load_LightProbes;
    }

    /// <summary>
    /// The loaders share this signature so that they fit into one table; the specific wrapper is
    /// returned as its base AssetWrapper. The static lambda captures nothing, so no new closure is
    /// made for each load.
    /// </summary>
    private static AssetWrapper? Load_Prefab(EngineObject asset, out bool new_load) =>
        FindOrMake<GameObject, Prefab>(asset, static a => new Prefab(a), out new_load);

    private static AssetWrapper? Load_Material(EngineObject asset, out bool new_load) =>
        FindOrMake<Material, MaterialWrapper>(asset, static a => new MaterialWrapper(a), out new_load);

    private static AssetWrapper? Load_Mesh(EngineObject asset, out bool new_load) =>
        FindOrMake<Mesh, MeshWrapper>(asset, static a => new MeshWrapper(a), out new_load);

    /// <summary>
    /// Only two-dimensional textures pass the type test here; the 3D, cube and render textures have
    /// their own loaders, since each needs a different wrapper.
    /// </summary>
    private static AssetWrapper? Load_Tex2D(EngineObject asset, out bool new_load) =>
        FindOrMake<Texture2D, Texture2DWrapper>(asset, static a => new Texture2DWrapper(a), out new_load);

    private static AssetWrapper? Load_Tex3D(EngineObject asset, out bool new_load) =>
        FindOrMake<Texture3D, Texture3DWrapper>(asset, static a => new Texture3DWrapper(a), out new_load);

    private static AssetWrapper? Load_Sprite(EngineObject asset, out bool new_load) =>
        FindOrMake<Sprite, SpriteWrapper>(asset, static a => new SpriteWrapper(a), out new_load);

    /// <summary>
    /// The asset class comes from Drovan.Rendering, the reason for that using directive.
    /// </summary>
    private static AssetWrapper? Load_RenderPipelineAsset(EngineObject asset, out bool new_load) =>
        FindOrMake<DrovanRenderPipelineAsset, RenderPipelineAssetWrapper>(asset, static a => new RenderPipelineAssetWrapper(a), out new_load);

    private static AssetWrapper? Load_Cubemap(EngineObject asset, out bool new_load) =>
        FindOrMake<Cubemap, CubemapWrapper>(asset, static a => new CubemapWrapper(a), out new_load);

    private static AssetWrapper? Load_RT(EngineObject asset, out bool new_load) =>
        FindOrMake<RenderTexture, RenderTextureWrapper>(asset, static a => new RenderTextureWrapper(a), out new_load);

    private static AssetWrapper? Load_TextAsset(EngineObject asset, out bool new_load) =>
        FindOrMake<TextAsset, TextAssetWrapper>(asset, static a => new TextAssetWrapper(a), out new_load);

    private static AssetWrapper? Load_Font(EngineObject asset, out bool new_load) =>
        FindOrMake<Font, FontWrapper>(asset, static a => new FontWrapper(a), out new_load);

    private static AssetWrapper? Load_TMPFont(EngineObject asset, out bool new_load) =>
        FindOrMake<DistanceFieldFont, TMPFontWrapper>(asset, static a => new TMPFontWrapper(a), out new_load);

    private static AssetWrapper? Load_VideoClip(EngineObject asset, out bool new_load) =>
        FindOrMake<VideoClip, VideoClipWrapper>(asset, static a => new VideoClipWrapper(a), out new_load);

    private static AssetWrapper? Load_Shader(EngineObject asset, out bool new_load) =>
        FindOrMake<Shader, ShaderWrapper>(asset, static a => new ShaderWrapper(a), out new_load);

    private static AssetWrapper? Load_RTAnimatorController(EngineObject asset, out bool new_load) =>
        FindOrMake<AnimatorController, RTAnimatorControllerWrapper>(asset, static a => new RTAnimatorControllerWrapper(a), out new_load);

    /// <summary>
    /// Looks up by RTAnimatorControllerWrapper but makes an AnimatorOverrideControllerWrapper,
    /// which must therefore convert to the former. The search thus asks for the broader type, and a
    /// caller cannot tell from the static type which of the two it got.
    /// </summary>
    private static AssetWrapper? Load_AnimatorOverrideController(EngineObject asset, out bool new_load) =>
        FindOrMake<AnimatorOverrideController, RTAnimatorControllerWrapper>(asset, static a => new AnimatorOverrideControllerWrapper(a), out new_load);

    private static AssetWrapper? Load_LightProbes(EngineObject asset, out bool new_load) =>
        FindOrMake<LightProbes, LightProbesWrapper>(asset, static a => new LightProbesWrapper(a), out new_load);

    /// <summary>Nothing for an object of another class; a new wrapper gets its twin later.</summary>
    private static TWrapper? FindOrMake<TAsset, TWrapper>(EngineObject asset, Func<TAsset, TWrapper> make, out bool new_load)
        where TAsset : EngineObject
        where TWrapper : AssetWrapper
    {
        // Set first because every path out must assign it, and two of the three paths mean that
        // nothing was made.
        new_load = false;
        // The pattern also fails for a null reference, so null gives null. A Texture2D passed to
        // Load_Sprite, for instance, ends here with new_load false, while an object of a derived
        // class gets through.
        if (asset is not TAsset match)
            return null;
        // Asks for an existing wrapper first, so that loading the same object again does not
        // produce a second one. On a first load of a sprite nothing is found and a SpriteWrapper
        // is made with new_load true; once the lookup finds it, the same wrapper returns with
        // false.
        var wrapper = BindingObjectManager.FindWrapper<TWrapper>(asset);
        if (wrapper != null)
            return wrapper;
        // True tells the caller that the wrapper is fresh and still lacks its twin; this method
        // does not create the twin itself. Reporting true for a found wrapper would have it
        // treated as new a second time.
        new_load = true;
        return make(match);
    }
}
