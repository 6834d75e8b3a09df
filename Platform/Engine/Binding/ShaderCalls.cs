/*
 * Registers the handlers that answer the script's shader calls, one under each MethodSigCS id. Add
 * runs three groups: what a shader declares, the global keywords, and the global values. Handlers
 * registered through Get, Ask, AskByName and GetText, the static helpers of ObjectCalls for
 * Shader, are handed the shader that the call names. Those added directly to EngineCalls name no
 * shader; they read their own arguments and act on state that all shaders share.
 */
using Engine.Rendering;
using Tulk;
using static Engine.ObjectCalls<Engine.Shader>;

namespace Engine;

/// <summary>What shaders declare, switches for all shaders, and the values that hold where no material sets one.</summary>
internal static class ShaderCalls
{
    internal static void Add()
    {
        AddDeclarations();
        AddGlobalKeywords();
        AddGlobalValues();
    }

    /// <summary>
    /// The index comes from the script, so RangeChecks.Item tests it before the list is touched. A
    /// negative index or one equal to the count throws: index 3 among 3 properties gives "There is
    /// no number 3 among 3 properties."
    /// </summary>
    private static ShaderProperty PropertyOf(Shader shader, int index) => RangeChecks.Item(shader.Definition.Properties, index, "properties");

    private static void AddDeclarations()
    {
        Get(MethodSigCS.Asset_Shader_getRenderQueue, static s => s.RenderQueue);
        Get(MethodSigCS.Asset_Shader_getPassCount, static s => s.PassCount);
        Get(MethodSigCS.Asset_Shader_getIsSupported, static s => s.IsSupported);
        Get(MethodSigCS.Asset_Shader_GetPropertyCount, static s => s.Definition.Properties.Count);
        // Gives the first property whose name matches exactly, case included, or -1 when there is
        // none. The script has to test for -1, since PropertyOf throws on it.
        AskByName(MethodSigCS.Asset_Shader_FindPropertyIndex, static (s, name) => s.Definition.Properties.FindIndex(p => p.Name == name));
        Ask(MethodSigCS.Asset_Shader_GetPropertyNameID, static (Shader s, int index) => PropertyOf(s, index).Id);
        GetText(MethodSigCS.Asset_Shader_GetPropertyName, static (s, index) => PropertyOf(s, index).Name);
        Ask(MethodSigCS.Asset_Shader_GetPropertyType, static (Shader s, int index) => PropertyOf(s, index).Type);
        // A number's default sits in X of the default vector. The cast cuts towards zero, so 2.7
        // becomes 2 and -2.7 becomes -2.
        Ask(MethodSigCS.Asset_Shader_GetPropertyDefaultIntValue, static (Shader s, int index) => (int)PropertyOf(s, index).Default.X);
        Ask(MethodSigCS.Asset_Shader_GetPropertyDefaultFloatValue, static (Shader s, int index) => PropertyOf(s, index).Default.X);
        Ask(MethodSigCS.Asset_Shader_GetPropertyDefaultVectorValue, static (Shader s, int index) => PropertyOf(s, index).Default);
        GetText(MethodSigCS.Asset_Shader_GetPropertyTextureDefaultName, static (s, index) => PropertyOf(s, index).DefaultTexture);
        EngineCalls.Add(MethodSigCS.Asset_Shader_WarmupAllShaders, static (ref _) => Shader.WarmUpAll());
        EngineCalls.Add(MethodSigCS.Asset_Shader_PropertyToID, static (ref call) => call.Answer(Shader.PropertyToId(call.ReadText())));
    }

    private static void AddGlobalKeywords()
    {
        // Lists the names held in the KeywordNames table, whereas the next handler lists only
        // those in Shader.GlobalKeywords.
        EngineCalls.Add(MethodSigCS.Asset_Shader_getGlobalKeywords, static (ref call) => call.Answer(KeywordNames.Table.GetNames()));
        EngineCalls.Add(MethodSigCS.Asset_Shader_getEnabledGlobalKeywords, static (ref call) => call.Answer(Shader.GlobalKeywords.Names()));
        EngineCalls.Add(MethodSigCS.Asset_Shader_EnableKeyword, static (ref call) => Shader.EnableKeyword(call.ReadText()));
        EngineCalls.Add(MethodSigCS.Asset_Shader_DisableKeyword, static (ref call) => Shader.DisableKeyword(call.ReadText()));
        EngineCalls.Add(MethodSigCS.Asset_Shader_SetKeyword, static (ref call) =>
        {
            // Reads take the arguments in the order of the call, so the name must be read before
            // the flag.
            var keyword = new GlobalKeyword(call.ReadText());
            Shader.SetKeyword(keyword, call.Read<bool>());
        });
        EngineCalls.Add(MethodSigCS.Asset_Shader_IsKeywordEnabled, static (ref call) => call.Answer(Shader.IsKeywordEnabled(call.ReadText())));
        EngineCalls.Add(MethodSigCS.Asset_Shader_getGlobalRenderPipeline, static (ref call) => call.Answer(GraphicsSettings.PipelineTag));
        EngineCalls.Add(MethodSigCS.Asset_Shader_setGlobalRenderPipeline, static (ref call) => GraphicsSettings.PipelineTag = call.ReadText());
    }

    private static void AddGlobalValues()
    {
        // Global values have no owner that a call could name, so the lambda leaves the call unread
        // and hands over Shader.GlobalValues. The setters and getters registered below all work on
        // that one set.
        var global = new PropertyCalls(static (ref _) => Shader.GlobalValues);
        global.AddFloat(MethodSigCS.Asset_Shader_SetGlobalFloat, MethodSigCS.Asset_Shader_GetGlobalFloat);
        global.AddInteger(MethodSigCS.Asset_Shader_SetGlobalInteger, MethodSigCS.Asset_Shader_GetGlobalInteger);
        global.AddVector(MethodSigCS.Asset_Shader_SetGlobalVector, MethodSigCS.Asset_Shader_GetGlobalVector);
        global.AddColor(MethodSigCS.Asset_Shader_SetGlobalColor, MethodSigCS.Asset_Shader_GetGlobalColor);
        global.AddMatrix(MethodSigCS.Asset_Shader_SetGlobalMatrix, MethodSigCS.Asset_Shader_GetGlobalMatrix);
        global.AddFloatArray(MethodSigCS.Asset_Shader_SetGlobalFloatArray, MethodSigCS.Asset_Shader_GetGlobalFloatArray);
        global.AddVectorArray(MethodSigCS.Asset_Shader_SetGlobalVectorArray, MethodSigCS.Asset_Shader_GetGlobalVectorArray);
        global.AddMatrixArray(MethodSigCS.Asset_Shader_SetGlobalMatrixArray, MethodSigCS.Asset_Shader_GetGlobalMatrixArray);
    }
}
