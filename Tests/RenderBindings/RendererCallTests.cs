/*
 * Sends the script's calls for renderers, skinned renderers and mesh filters, and compares the
 * answers with the engine objects behind them. The constructor makes a bare MeshRenderer and its
 * handle, which most tests use; those for bones and filters add what they need. Ask covers calls
 * that take a handle alone, and the others are put together argument by argument. TakeCalls and
 * TakeErrors give what has gathered since they were last emptied, so their place among the steps
 * matters.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;
using Game.Client;
using Tests.Harness;
using Tulk;
using Xunit;

namespace Tests.RenderBindings;

public sealed class RendererCallTests : ScriptTest
{
    private readonly MeshRenderer _renderer;
    private readonly int _handle;

    public RendererCallTests()
    {
        _renderer = new GameObject("thing").AddComponent<MeshRenderer>()!;
        _handle = HandleOf(_renderer);
        // Making the object and its handle may already have sent calls to the script. They are
        // dropped so that a test sees its own.
        TakeCalls();
    }

    /// <summary>
    /// A new material has not been announced to the script yet, which the test on shared materials
    /// depends on.
    /// </summary>
    private static Material NewMaterial() => new(Shader.Find("Drovan/Unlit")!);

    private static MessageReader Ask(MethodSigCS id, int handle) => Call.To(id).With(handle).Send();

    [Fact]
    public void What_is_no_renderer_has_the_documented_values()
    {
        // A light is a component but not a renderer, so its handle is found and only the kind is
        // wrong.
        int light = HandleOf(new GameObject("light").AddComponent<Light>()!);
        byte[] Get(MethodSigCS id) => Ask(id, light).ReadRest().ToArray();
        // 24 bytes are the two vectors of a box, centre and extents, all zero. Not every default
        // is zero, though: the layer mask has all its bits set and the matrices are the identity.
        Assert.Equal(new byte[24], Get(MethodSigCS.Renderer_GetBounds));
        Assert.Equal([255, 255, 255, 255], Get(MethodSigCS.Renderer_GetRenderingLayerMask));
        Assert.Equal(Matrix4x4.Identity, Ask(MethodSigCS.Renderer_GetWorldToLocalMatrix, light).Read<Matrix4x4>());
        Assert.Equal(Matrix4x4.Identity, Ask(MethodSigCS.Renderer_GetLocalToWorldMatrix, light).Read<Matrix4x4>());
        Assert.Equal("", Ask(MethodSigCS.Renderer_GetSortingLayerName, light).ReadText());
        Assert.Equal([0], Get(MethodSigCS.Renderer_GetShadowCastingMode));
        Assert.Equal(new byte[4], Get(MethodSigCS.Renderer_GetSharedMaterials));
        Assert.Equal(new byte[8], Get(MethodSigCS.Renderer_GetMaterial));

        // The calls that do not test for it fail.
        Assert.Throws<InvalidOperationException>(() => Ask(MethodSigCS.MeshFilter_getMesh, light).Read<long>());
        Assert.Throws<InvalidOperationException>(() => Ask(MethodSigCS.SkinnedMeshRenderer_getBones, light).ReadCompact());
        Assert.Equal(2, TakeErrors().Length);
    }

    /// <summary>Every plain setting comes back as it was set.</summary>
    [Fact]
    public void Settings_of_a_renderer_come_back()
    {
        int checkedCount = 0;
        // Finds the settings by name: every Renderer_Set call with a Renderer_Get call of the same
        // ending is tried, so a new pair joins the test by itself.
        foreach (MethodSigCS setId in Enum.GetValues<MethodSigCS>())
        {
            string name = setId.ToString();
            if (!name.StartsWith("Renderer_Set") || !Enum.TryParse(name.Replace("_Set", "_Get"), out MethodSigCS getId))
                continue;
            // These carry handles, names or lists, where a value with one bit flipped would not
            // name anything.
            if (name.Contains("Material") || name.EndsWith("Name") || name.EndsWith("ProbeAnchor") || name.EndsWith("Override") || name.EndsWith("PropertyBlock"))
                continue;
            byte[] value = Ask(getId, _handle).ReadRest().ToArray();
            // Flips the lowest bit of the first byte, so false becomes true and 0 becomes 1. The
            // value sent differs from the present one, and a setter that does nothing is noticed.
            value[0] ^= 1;
            Call call = Call.To(setId).With(_handle);
            foreach (byte part in value)
                call.With(part);
            call.Send();
            // The id stands on both sides so that a failure names the call it belongs to.
            Assert.Equal((setId, Convert.ToHexString(value)), (setId, Convert.ToHexString(Ask(getId, _handle).ReadRest())));
            checkedCount++;
        }
        // Guards the search by name: if pairs were renamed or filtered out, the loop would pass
        // without testing them. The number has to change when a plain setting is added or removed.
        Assert.Equal(20, checkedCount);

        // The renderer has no mesh, so once both boxes are reset nothing is left but zeros.
        Call.To(MethodSigCS.Renderer_ResetBounds).With(_handle).Send();
        Call.To(MethodSigCS.Renderer_ResetLocalBounds).With(_handle).Send();
        Assert.Equal(new byte[24], Ask(MethodSigCS.Renderer_GetBounds, _handle).ReadRest().ToArray());
    }

    [Fact]
    public void Objects_of_a_renderer_are_named_set_and_cleared()
    {
        var anchor = new GameObject("anchor");
        int anchorHandle = HandleOf(anchor);
        foreach (string what in (string[])["ProbeAnchor", "LightProbeProxyVolumeOverride"])
        {
            MethodSigCS get = Enum.Parse<MethodSigCS>("Renderer_Get" + what), set = Enum.Parse<MethodSigCS>("Renderer_Set" + what);
            Call.To(set).With(_handle).With(anchorHandle).Send();
            Assert.Equal(anchorHandle, HandleOf(Ask(get, _handle).Read<Twin>()));
            Call.To(set).With(_handle).With(0).Send();
            Assert.Equal(Twin.None, Ask(get, _handle).Read<Twin>());
            // Set once more, so that destroying the anchor finds it in use. A destroyed anchor
            // must read as none.
            Call.To(set).With(_handle).With(anchorHandle).Send();
        }
        EngineObject.DestroyImmediate(anchor);
        Assert.Equal(Twin.None, Ask(MethodSigCS.Renderer_GetProbeAnchor, _handle).Read<Twin>());
    }

    [Fact]
    public void Unknown_materials_are_introduced_before_the_one_answer()
    {
        // The empty third slot checks that a missing material keeps its place in the answer and
        // does not move the fourth one up.
        _renderer.SharedMaterials = [NewMaterial(), NewMaterial(), null, NewMaterial()];
        byte[] first = Ask(MethodSigCS.Renderer_GetSharedMaterials, _handle).ReadRest().ToArray();
        // The materials are unknown to the script on the first request, so they are announced by
        // separate calls, and the answer itself holds just the count and four Twins.
        Assert.All(TakeCalls(), call => Assert.StartsWith("AssetMaterialAlloc \"\" ", call));
        var answer = new MessageReader(first);
        Assert.Equal(4, answer.Read<int>());
        Twin[] twins = [answer.Read<Twin>(), answer.Read<Twin>(), answer.Read<Twin>(), answer.Read<Twin>()];
        Assert.True(answer.IsAtEnd);
        Assert.Equal([true, true, false, true], twins.Select(static t => t != Twin.None));

        // By now the materials are known: the same bytes come back and nothing is announced again.
        Assert.Equal(first, Ask(MethodSigCS.Renderer_GetSharedMaterials, _handle).ReadRest().ToArray());
        Assert.Empty(TakeCalls());
    }

    [Fact]
    public void Materials_are_set_by_handle_as_far_as_they_are_there()
    {
        Material known = NewMaterial(), freed = NewMaterial();
        int knownHandle = HandleOf(known.ToNativePointer()), freedHandle = HandleOf(freed.ToNativePointer());
        // The material itself lives on, but its handle leads nowhere, so its slot becomes null
        // while the known one beside it is still set.
        Call.To(MethodSigCS.ObjectFreeWrapper).With(freedHandle).Send();
        Call.To(MethodSigCS.Renderer_SetSharedMaterials).With(_handle).With(2).With(knownHandle).With(freedHandle).Send();
        Assert.Equal([known, null], _renderer.SharedMaterials);

        // A count that the message cannot hold makes no array.
        foreach (int count in (int[])[int.MaxValue, 2, -1])
            Call.To(MethodSigCS.Renderer_SetMaterials).With(_handle).With(count).With(knownHandle).Send();
        Assert.Equal(3, TakeErrors().Length);
        Assert.Equal([known, null], _renderer.SharedMaterials);
    }

    [Fact]
    public void Bones_are_the_objects_that_move_the_mesh()
    {
        var skinned = new GameObject("skinned").AddComponent<SkinnedMeshRenderer>()!;
        int handle = HandleOf(skinned);
        GameObject hip = new("hip"), knee = new("knee");
        int hipHandle = HandleOf(hip), kneeHandle = HandleOf(knee);
        // The handles are those of game objects, while the renderer keeps their transforms. Handle
        // 0 leaves an empty slot, because the place in the list is what ties a bone to the
        // vertices.
        Call.To(MethodSigCS.SkinnedMeshRenderer_setBones).With(handle).WithCompact(3).With(hipHandle).With(0).With(kneeHandle).Send();
        Call.To(MethodSigCS.SkinnedMeshRenderer_setRootBone).With(handle).With(hipHandle).Send();
        Assert.Equal([hip.Transform, null, knee.Transform], skinned.Bones!);
        EngineObject.DestroyImmediate(knee);
        // A destroyed bone also keeps its slot and reads as none, so the list still has three
        // entries.
        Assert.Equal([hipHandle, 0, 0], Ask(MethodSigCS.SkinnedMeshRenderer_getBones, handle).ReadArray<Twin>()!.Select(t => t == Twin.None ? 0 : HandleOf(t)));
        Assert.Equal(hipHandle, HandleOf(Ask(MethodSigCS.SkinnedMeshRenderer_getRootBone, handle).Read<Twin>()));

        // A count of 1000 with one handle behind it gives an error.
        Call.To(MethodSigCS.SkinnedMeshRenderer_setBones).With(handle).WithCompact(1000).With(0).Send();
        Assert.Single(TakeErrors());
        skinned.Bones = [];
        // No bones and no list are told apart: an empty list is the single byte 0, a null one the
        // compact count -1.
        Assert.Equal([0], Ask(MethodSigCS.SkinnedMeshRenderer_getBones, handle).ReadRest().ToArray());
        skinned.Bones = null;
        Assert.Equal(-1, Ask(MethodSigCS.SkinnedMeshRenderer_getBones, handle).ReadCompact());
    }

    [Fact]
    public void A_mesh_that_bones_and_shapes_have_moved_is_baked_into_another()
    {
        var skinned = new GameObject("skinned").AddComponent<SkinnedMeshRenderer>()!;
        int handle = HandleOf(skinned);
        int source = this.NewMesh(out Game.Calls.Mesh mesh);
        mesh.SetVertices([new(0, 0, 0), new(0, 1, 0), new(1, 0, 0)]);
        mesh.SetTriangles([0, 1, 2]);
        // At its full weight of 100 the shape lifts all three vertices by 1, so the weight of 50
        // set below lifts them by 0.5.
        Call.To(MethodSigCS.Asset_Mesh_AddBlendShapeFrame).With(mesh.Id).With("up").With(100f)
            .WithBlock<Vector3>([Vector3.UnitY, Vector3.UnitY, Vector3.UnitY]).WithBlock<Vector3>([]).WithBlock<Vector3>([]).Send();
        // The last bone is one that the mesh does not have: it moves nothing.
        Call.To(MethodSigCS.Asset_Mesh_SetBoneWeights_1).With(mesh.Id).WithBlock<byte>([1, 1, 1])
            .WithBlock([new BoneInfluence(1, 0), new BoneInfluence(1, 0), new BoneInfluence(1, 7)]).Send();
        Call.To(MethodSigCS.Asset_Mesh_SetBindposes).With(mesh.Id).WithBlock([Matrix4x4.Identity]).Send();

        Call.To(MethodSigCS.SkinnedMeshRenderer_setSharedMesh).With(handle).With(source).Send();
        var bone = new GameObject("bone");
        bone.Transform.Position = new Vector3(10, 0, 0);
        int boneHandle = HandleOf(bone);
        Call.To(MethodSigCS.SkinnedMeshRenderer_setBones).With(handle).WithCompact(1).With(boneHandle).Send();
        Call.To(MethodSigCS.SkinnedMeshRenderer_SetBlendShapeWeight).With(handle).With(0).With(50f).Send();
        Assert.Equal(50, Call.To(MethodSigCS.SkinnedMeshRenderer_GetBlendShapeWeight).With(handle).With(0).Send().Read<float>());

        int target = this.NewMesh(out Game.Calls.Mesh baked);
        Call.To(MethodSigCS.SkinnedMeshRenderer_BakeMesh).With(handle).With(target).Send();
        // The shape is applied first and then the bone, which stands at x = 10: (0, 1, 0) becomes
        // (0, 1.5, 0) and then (10, 1.5, 0). The third vertex gets the lift but no move, from (1,
        // 0, 0) to (1, 0.5, 0).
        Assert.Equal([new(10, 0.5f, 0), new(10, 1.5f, 0), new(1, 0.5f, 0)], baked.GetVertices());
        // Baking writes to the target alone, and the source keeps its vertex.
        Assert.Equal(new Vector3(0, 1, 0), mesh.GetVertices()[1]);
    }

    [Fact]
    public void The_own_mesh_is_a_copy_and_the_shared_one_is_not()
    {
        var filter = _renderer.GameObject.AddComponent<MeshFilter>()!;
        int handle = HandleOf(filter);
        int shared = this.NewMesh(out _);
        Call.To(MethodSigCS.MeshFilter_setSharedMesh).With(handle).With(shared).Send();
        Assert.Equal(shared, HandleOf(Ask(MethodSigCS.MeshFilter_getSharedMesh, handle).Read<Twin>()));
        // Asking for the own mesh makes a copy of the shared one. The second request below must
        // return that same copy and not make another.
        int own = HandleOf(Ask(MethodSigCS.MeshFilter_getMesh, handle).Read<Twin>());
        Assert.NotEqual(shared, own);
        Assert.Equal(own, HandleOf(Ask(MethodSigCS.MeshFilter_getMesh, handle).Read<Twin>()));
        Call.To(MethodSigCS.MeshFilter_setMesh).With(handle).With(0).Send();
        // Once the mesh is cleared there is nothing to copy, so asking gives none.
        Assert.Equal(Twin.None, Ask(MethodSigCS.MeshFilter_getMesh, handle).Read<Twin>());

        // Destroys the engine's mesh behind the script's back. The wrapper is still found by its
        // handle, but the instance id is then 0.
        EngineObject.DestroyImmediate(BindingObjectManager.Find<MeshWrapper>(own)!.mesh);
        Assert.Equal(0, Ask(MethodSigCS.Asset_Mesh_GetInstanceID, own).Read<int>());
    }

    [Fact]
    public void A_property_block_goes_to_a_renderer_as_a_copy()
    {
        int property = Game.Calls.Shader.PropertyId("_Cutoff");
        int block = this.NewPropertyBlock(out Game.Calls.PropertyBlock values);
        values.SetFloat(property, 0.25f);
        Call.To(MethodSigCS.Renderer_SetPropertyBlock).With(_handle).With(block).Send();
        Assert.True(Ask(MethodSigCS.Renderer_HasPropertyBlock, _handle).Read<bool>());
        // Emptying the script's block must not reach the renderer. Reading back into the same
        // block returns 0.25, which can come only from the renderer's own copy.
        values.Clear();
        Call.To(MethodSigCS.Renderer_GetPropertyBlock).With(_handle).With(block).Send();
        Assert.Equal(0.25f, values.GetFloat(property));

        Call.To(MethodSigCS.Renderer_SetPropertyBlock).With(0).With(block).Send(); // no renderer
        Assert.Single(TakeErrors());
        Call.To(MethodSigCS.Renderer_SetPropertyBlock).With(0).With(0).Send(); // no block either
    }
}
