/*
 * Registers the calls on a material's render queue, keywords, shader properties, passes and tags.
 * Simple ones go through the helpers of ObjectCalls, and the typed property values through a
 * PropertyCalls bound to the material's Values. The rest read their arguments from the EngineCall,
 * mostly into locals, which fixes the order of reading. Lists of properties come from two lazy
 * queries, Properties and Textures, that are run to the end before the answer is written.
 */
using System.Numerics;
using Engine.Rendering;
using Tulk;
using static Engine.ObjectCalls<Engine.Material>;

namespace Engine;

/// <summary>Values, switches and passes of materials. What concerns textures is the host's.</summary>
internal static class MaterialCalls
{
    internal static void Add()
    {
        Get(MethodSigCS.Asset_Material_getRenderQueue, static m => m.RenderQueue);
        Set<int>(MethodSigCS.Asset_Material_setRenderQueue, static (m, queue) => m.RenderQueue = queue);
        Get(MethodSigCS.Asset_Material_getIsEnableInstancing, static m => m.EnableInstancing);
        Set<bool>(MethodSigCS.Asset_Material_setIsEnableInstancing, static (m, enabled) => m.EnableInstancing = enabled);
        AddKeywords();
        AddValues();
        AddPasses();

        Transfer(MethodSigCS.Asset_Material_CopyPropertiesFromMaterial, static (m, source) => m.CopyPropertiesFrom(source));
        Transfer(MethodSigCS.Asset_Material_CopyMatchingPropertiesFromMaterial, static (m, source) => m.CopyMatchingPropertiesFrom(source));
        EngineCalls.Add(MethodSigCS.Asset_Material_Lerp, static (ref call) =>
        {
            var material = call.ReadObject<Material>();
            // Declarators run from left to right: the material to change was read first, then
            // from, then to, and the float last.
            Material from = call.ReadObject<Material>(), to = call.ReadObject<Material>();
            material.Lerp(from, to, call.Read<float>());
        });
        Get(MethodSigCS.Asset_Material_ComputeCRC, static m => m.ComputeContentHash());
    }

    private static void AddKeywords()
    {
        GetTexts(MethodSigCS.Asset_Material_getShaderKeywords, static m => m.ShaderKeywords);
        // Keeps those of the material's keywords that its shader can find. With A and B set and a
        // shader that knows just A, this answers A, while the call above answers both.
        GetTexts(MethodSigCS.Asset_Material_getEnableKeywords, static m => [.. m.ShaderKeywords.Where(name => m.Shader.FindKeyword(name).IsValid)]);
        // Both ids get the same handler, so setting enabled keywords also replaces the whole list
        // and does not filter by shader.
        SetKeywords(MethodSigCS.Asset_Material_setShaderKeywords);
        SetKeywords(MethodSigCS.Asset_Material_setEnableKeywords);
        EngineCalls.Add(MethodSigCS.Asset_Material_SetKeyword, static (ref call) =>
        {
            var material = call.ReadObject<Material>();
            string name = call.ReadText();
            SwitchKeyword(material, name, call.Read<bool>());
        });
        EngineCalls.Add(MethodSigCS.Asset_Material_EnableKeyword, static (ref call) => SwitchKeyword(call.ReadObject<Material>(), call.ReadText(), true));
        EngineCalls.Add(MethodSigCS.Asset_Material_DisableKeyword, static (ref call) => SwitchKeyword(call.ReadObject<Material>(), call.ReadText(), false));
        AskByName(MethodSigCS.Asset_Material_IsKeywordEnabled, static (m, name) => m.IsKeywordEnabled(name));
    }

    private static void AddValues()
    {
        // The lambda is how PropertyCalls gets at the values: it reads the material's id from the
        // call and returns that material's Values. It advances the position, so it must run before
        // the property's own arguments are read.
        var values = new PropertyCalls(static (ref call) => call.ReadObject<Material>().Values);
        values.AddFloat(MethodSigCS.Asset_Material_SetFloat, MethodSigCS.Asset_Material_GetFloat);
        values.AddInteger(MethodSigCS.Asset_Material_SetInteger, MethodSigCS.Asset_Material_GetInteger);
        values.AddVector(MethodSigCS.Asset_Material_SetVector, MethodSigCS.Asset_Material_GetVector);
        values.AddColor(MethodSigCS.Asset_Material_SetColor, MethodSigCS.Asset_Material_GetColor);
        values.AddMatrix(MethodSigCS.Asset_Material_SetMatrix, MethodSigCS.Asset_Material_GetMatrix);
        values.AddFloatArray(MethodSigCS.Asset_Material_SetFloatArray, MethodSigCS.Asset_Material_GetFloatArray);
        values.AddVectorArray(MethodSigCS.Asset_Material_SetVectorArray, MethodSigCS.Asset_Material_GetVectorArray);
        values.AddColorArray(MethodSigCS.Asset_Material_SetColorArray, MethodSigCS.Asset_Material_GetColorArray);
        values.AddMatrixArray(MethodSigCS.Asset_Material_SetMatrixArray, MethodSigCS.Asset_Material_GetMatrixArray);
        values.AddHas(MethodSigCS.Asset_Material_HasProperty);
        // The kinds listed differ by call: float, vector and matrix name the single and the array
        // kind, integer, color and texture one kind. HasProperty above names none.
        values.AddHas(MethodSigCS.Asset_Material_HasFloat, PropertyKind.Float, PropertyKind.FloatArray);
        values.AddHas(MethodSigCS.Asset_Material_HasInteger, PropertyKind.Integer);
        values.AddHas(MethodSigCS.Asset_Material_HasVector, PropertyKind.Vector, PropertyKind.VectorArray);
        values.AddHas(MethodSigCS.Asset_Material_HasColor, PropertyKind.Color);
        values.AddHas(MethodSigCS.Asset_Material_HasMatrix, PropertyKind.Matrix, PropertyKind.MatrixArray);
        values.AddHas(MethodSigCS.Asset_Material_HasTexture, PropertyKind.Texture);

        // The lambda's parameter types are written out so that the compiler can infer the types of
        // Ask.
        Ask(MethodSigCS.Asset_Material_GetTextureOffset, static (Material m, int property) => m.GetTextureOffset(property));
        Ask(MethodSigCS.Asset_Material_GetTextureScale, static (Material m, int property) => m.GetTextureScale(property));
        // Set carries a single value, so property id and vector are read together as one
        // TexturePlace.
        Set<TexturePlace>(MethodSigCS.Asset_Material_SetTextureOffset, static (m, place) => m.SetTextureOffset(place.Property, place.Value));
        Set<TexturePlace>(MethodSigCS.Asset_Material_SetTextureScale, static (m, place) => m.SetTextureScale(place.Property, place.Value));

        GetTexts(MethodSigCS.Asset_Material_GetPropertyNames, static m => [.. Properties(m).Select(Shader.PropertyName)]);
        GetTexts(MethodSigCS.Asset_Material_GetTexturePropertyNames, static m => [.. Textures(m).Select(Shader.PropertyName)]);
        // The explicit int selects the span overload of Answer, which puts a variable-length count
        // before the ids. The query has to become an array first, as a lazy sequence has no span.
        EngineCalls.Add(MethodSigCS.Asset_Material_GetTexturePropertyNameIDs, static (ref call) => call.Answer<int>(Textures(call.ReadObject<Material>()).ToArray()));
    }

    private static void AddPasses()
    {
        Get(MethodSigCS.Asset_Material_getPassCount, static m => m.PassCount);
        AskByName(MethodSigCS.Asset_Material_FindPass, static (m, name) => m.FindPass(name));
        // The pass number is checked against the shader's own pass count before it is used as an
        // index.
        GetText(MethodSigCS.Asset_Material_GetPassName, static (m, pass) =>
            m.Shader.Passes[RangeChecks.Index(pass, m.Shader.PassCount, "passes")].Definition.Name);
        EngineCalls.Add(MethodSigCS.Asset_Material_SetShaderPassEnabled, static (ref call) =>
        {
            // The id, the text and the flag are read in this order; moving one of these lines
            // would shift the reading of the others.
            var material = call.ReadObject<Material>();
            var tag = new ShaderTagId(call.ReadText());
            material.SetShaderPassEnabled(tag, call.Read<bool>());
        });
        AskByName(MethodSigCS.Asset_Material_GetShaderPassEnabled, static (m, tag) => m.IsShaderPassEnabled(new ShaderTagId(tag)));
        EngineCalls.Add(MethodSigCS.Asset_Material_SetOverrideTag, static (ref call) =>
        {
            var material = call.ReadObject<Material>();
            var tag = new ShaderTagId(call.ReadText());
            // The tag's value is a text too and becomes a ShaderTagId like its name; GetTag below
            // turns the value back into text.
            material.SetOverrideTag(tag, new ShaderTagId(call.ReadText()));
        });
        EngineCalls.Add(MethodSigCS.Asset_Material_GetTag, static (ref call) =>
        {
            var material = call.ReadObject<Material>();
            call.Answer(material.GetTag(new ShaderTagId(call.ReadText())).Name);
        });
    }

    /// <summary>
    /// Replaces the material's whole keyword list; a count of 0 assigns an empty array.
    /// </summary>
    private static void SetKeywords(MethodSigCS id) => EngineCalls.Add(id, static (ref call) =>
    {
        var material = call.ReadObject<Material>();
        material.ShaderKeywords = call.ReadTexts();
    });

    private static void SwitchKeyword(Material material, string name, bool enabled)
    {
        if (enabled)
            material.EnableKeyword(name);
        else
            material.DisableKeyword(name);
    }

    /// <summary>
    /// The target comes first in the message, then the source. Both are material ids, so a swap
    /// would raise no error but copy the wrong way.
    /// </summary>
    private static void Transfer(MethodSigCS id, Action<Material, Material> transfer) => EngineCalls.Add(id, (ref call) =>
    {
        var target = call.ReadObject<Material>();
        transfer(target, call.ReadObject<Material>());
    });

    /// <summary>
    /// Yields the property ids by position: a Count of 3 gives IdAt(0), IdAt(1) and IdAt(2). Count
    /// is taken when this is called but IdAt runs during enumeration, so the values must not change
    /// in between.
    /// </summary>
    private static IEnumerable<int> Properties(Material material) => Enumerable.Range(0, material.Values.Count).Select(material.Values.IdAt);

    private static IEnumerable<int> Textures(Material material) => Properties(material).Where(id => material.Values[id].Kind == PropertyKind.Texture);

    /// <summary>
    /// Read as raw bytes, so the order of the members is the message format: the id at byte 0, the
    /// vector at byte 4, 12 bytes in all. It must stay free of references to remain unmanaged.
    /// </summary>
    private record struct TexturePlace(int Property, Vector2 Value);
}
