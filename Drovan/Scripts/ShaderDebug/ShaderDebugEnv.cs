namespace Drovan.ShaderDebugging;

/// <summary>Where the lists of the shader debug tools lie, from the working directory.</summary>
public static class ShaderDebugEnv
{
    private const string Generated = "Packages/com.drovan.render-pipelines.render/MaterialShaders/AutoGen/";

    /// <summary>The list of debug ids, unless an asset stands in for it.</summary>
    public static string InfoPathDrawer { get; set; } = Generated + "AutoGen.info";

    public static string FavoriteInfo { get; set; } = Generated + "DebugFavorite.info";

    // For the tools that write the list; the game reads none of these.
    public const string InfoPathArt = Generated + "AutoGen.info";
    public const string InfoPathResource = "../../dresk_resource/resource/platform_common/shader_debug/DreskDebug.AutoGen.info";
    public const string ConsoleMenuPath = "../../dresk_resource/resource/develop/client/data/shader_debug_menu.json";
}
