/*
 * Sets values and keywords that shaders read, mostly by handing them straight to the wrapped
 * command buffer after a name has been turned into an id. Texture resources take a guarded path:
 * one that is neither created nor an importer records nothing. SetDynamicTexture goes further and
 * also sets a companion property to the resource's resolution scale, which it finds through
 * DynamicProperty. Keywords can be switched globally, or for one material or compute shader.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>Values for all shaders, by property id or by name.</summary>
public sealed partial class CommandBufferEx
{
    public void SetGlobalFloat(int nameID, float value) => cmd.SetGlobalFloat(nameID, value);

    public void SetGlobalFloat(string name, float value) => cmd.SetGlobalFloat(PropertyID.PropertyToID(name), value);

    public void SetGlobalInteger(int nameID, int value) => cmd.SetGlobalInteger(nameID, value);

    public void SetGlobalInteger(string name, int value) => cmd.SetGlobalInteger(PropertyID.PropertyToID(name), value);

    /// <summary>The same as <see cref="SetGlobalInteger(int, int)"/>: a true integer, no float.</summary>
    public void SetGlobalInt(int nameID, int value) => SetGlobalInteger(nameID, value);

    /// <summary>
    /// Reaches cmd.SetGlobalInteger by way of the name form of SetGlobalInteger, so the two names
    /// cannot drift apart.
    /// </summary>
    public void SetGlobalInt(string name, int value) => SetGlobalInteger(name, value);

    public void SetGlobalVector(int nameID, Vector4 value) => cmd.SetGlobalVector(nameID, value);

    public void SetGlobalVector(string name, Vector4 value) => cmd.SetGlobalVector(PropertyID.PropertyToID(name), value);

    /// <summary>
    /// Not routed through SetGlobalVector: the value reaches cmd as a Color, and how it becomes
    /// shader values is decided there.
    /// </summary>
    public void SetGlobalColor(int nameID, Color value) => cmd.SetGlobalColor(nameID, value);

    public void SetGlobalColor(string name, Color value) => cmd.SetGlobalColor(PropertyID.PropertyToID(name), value);

    public void SetGlobalMatrix(int nameID, in Matrix4x4 value) => cmd.SetGlobalMatrix(nameID, value);

    public void SetGlobalMatrix(string name, in Matrix4x4 value) => cmd.SetGlobalMatrix(PropertyID.PropertyToID(name), value);

    /// <summary>
    /// A span lets the caller send part of an array: AsSpan(0, 4) sets four values out of a longer
    /// one.
    /// </summary>
    public void SetGlobalFloatArray(int nameID, ReadOnlySpan<float> values) => cmd.SetGlobalFloatArray(nameID, values);

    public void SetGlobalFloatArray(string name, ReadOnlySpan<float> values) => cmd.SetGlobalFloatArray(PropertyID.PropertyToID(name), values);

    public void SetGlobalVectorArray(int nameID, ReadOnlySpan<Vector4> values) => cmd.SetGlobalVectorArray(nameID, values);

    public void SetGlobalVectorArray(string name, ReadOnlySpan<Vector4> values) => cmd.SetGlobalVectorArray(PropertyID.PropertyToID(name), values);

    public void SetGlobalMatrixArray(int nameID, ReadOnlySpan<Matrix4x4> values) => cmd.SetGlobalMatrixArray(nameID, values);

    public void SetGlobalMatrixArray(string name, ReadOnlySpan<Matrix4x4> values) => cmd.SetGlobalMatrixArray(PropertyID.PropertyToID(name), values);

    public void SetGlobalBuffer(int nameID, GraphicsBuffer value) => cmd.SetGlobalBuffer(nameID, value);

    public void SetGlobalBuffer(string name, GraphicsBuffer value) => cmd.SetGlobalBuffer(PropertyID.PropertyToID(name), value);

    /// <summary>Offset and size are in bytes.</summary>
    public void SetGlobalConstantBuffer(GraphicsBuffer buffer, int nameID, int offset, int size) =>
        cmd.SetGlobalConstantBuffer(buffer, nameID, offset, size);

    /// <summary>
    /// The buffer comes before the property here, the other way round from SetGlobalBuffer.
    /// </summary>
    public void SetGlobalConstantBuffer(GraphicsBuffer buffer, string name, int offset, int size) =>
        cmd.SetGlobalConstantBuffer(buffer, PropertyID.PropertyToID(name), offset, size);

    /// <summary>
    /// Takes the identifier as given, without a look at what stands behind it. A TextureResource
    /// passed as such picks the overload with the check instead, because that one needs no
    /// conversion.
    /// </summary>
    public void SetGlobalTexture(int nameID, RenderTargetIdentifier value, RenderTextureSubElement element = RenderTextureSubElement.Default) =>
        cmd.SetGlobalTexture(nameID, value, element);

    public void SetGlobalTexture(string name, RenderTargetIdentifier value, RenderTextureSubElement element = RenderTextureSubElement.Default) =>
        cmd.SetGlobalTexture(PropertyID.PropertyToID(name), value, element);

    /// <summary>A texture that has nothing behind it in this frame is not bound: the property keeps what it had.</summary>
    public void SetGlobalTexture(int nameID, TextureResource resource, RenderTextureSubElement element = RenderTextureSubElement.Default)
    {
        // Either condition is enough: an importer is bound even while created is false.
        if (resource.created || resource.IsImporter())
            cmd.SetGlobalTexture(nameID, resource, element);
    }

    /// <summary>
    /// Ends in the id overload and not in cmd, so that the check applies to names too.
    /// </summary>
    public void SetGlobalTexture(string name, TextureResource resource, RenderTextureSubElement element = RenderTextureSubElement.Default) =>
        SetGlobalTexture(PropertyID.PropertyToID(name), resource, element);

    /// <summary>Binds a texture together with the share of it that is in use, for properties that were registered as dynamic.</summary>
    public void SetDynamicTexture(int propertyID, TextureResource resource)
    {
        // The same check as in SetGlobalTexture, but it holds back the scale as well. If only the
        // texture were skipped, the old texture would be read with the scale of the new one.
        if (!resource.created && !resource.IsImporter())
            return;
        cmd.SetGlobalTexture(propertyID, resource);
        // The scale is read now, while recording. If DynamicResScale changes later, the shaders
        // see that only after another call.
        SetCompanionScale(propertyID, resource.DynamicResScale);
    }

    /// <summary>
    /// The name is resolved by PropertyToDynamicID, not by PropertyToID as in the other setters,
    /// because the id is then used to look for a companion.
    /// </summary>
    public void SetDynamicTexture(string propertyName, TextureResource resource) =>
        SetDynamicTexture(DynamicProperty.PropertyToDynamicID(propertyName), resource);

    /// <summary>
    /// Hands the string on as it is, while the overloads that take a keyword value go through
    /// cmd.SetKeyword.
    /// </summary>
    public void EnableShaderKeyword(string keyword) => cmd.EnableShaderKeyword(keyword);

    public void DisableShaderKeyword(string keyword) => cmd.DisableShaderKeyword(keyword);

    /// <summary>
    /// The EnableKeyword and DisableKeyword forms are SetKeyword with a fixed value. The first
    /// argument sets the reach: a keyword alone is global, while a material or compute shader in
    /// front limits it to that object.
    /// </summary>
    public void EnableKeyword(GlobalKeyword keyword) => cmd.SetKeyword(keyword, true);

    public void EnableKeyword(Material material, LocalKeyword keyword) => cmd.SetKeyword(material, keyword, true);

    public void EnableKeyword(ComputeShader computeShader, LocalKeyword keyword) => cmd.SetKeyword(computeShader, keyword, true);

    public void DisableKeyword(GlobalKeyword keyword) => cmd.SetKeyword(keyword, false);

    public void DisableKeyword(Material material, LocalKeyword keyword) => cmd.SetKeyword(material, keyword, false);

    public void DisableKeyword(ComputeShader computeShader, LocalKeyword keyword) => cmd.SetKeyword(computeShader, keyword, false);

    public void SetKeyword(GlobalKeyword keyword, bool value) => cmd.SetKeyword(keyword, value);

    public void SetKeyword(Material material, LocalKeyword keyword, bool value) => cmd.SetKeyword(material, keyword, value);

    public void SetKeyword(ComputeShader computeShader, LocalKeyword keyword, bool value) => cmd.SetKeyword(computeShader, keyword, value);

    /// <summary>
    /// Makes a GlobalKeyword from the name on each call, so code that switches often can keep one
    /// and use the overload that takes it.
    /// </summary>
    public void SetKeyword(string name, bool status) => cmd.SetKeyword(new GlobalKeyword(name), status);

    /// <summary>A property without a companion gets no scale.</summary>
    private void SetCompanionScale(int propertyID, float scale)
    {
        int companion = DynamicProperty.GetDynamicPropertyID(propertyID);
        // The lookup answers 0 where no companion exists, and writing to that id would set a
        // property nobody asked for.
        if (companion != 0)
            cmd.SetGlobalFloat(companion, scale);
    }
}
