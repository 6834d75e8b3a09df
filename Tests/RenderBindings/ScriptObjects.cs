using Game.Client;
using Tests.Harness;
using Tulk;
using Mesh = Game.Calls.Mesh;
using PropertyBlock = Game.Calls.PropertyBlock;

namespace Tests.RenderBindings;

/// <summary>Objects that the script makes. Each has a handle for the host and a name for the engine.</summary>
internal static class ScriptObjects
{
    internal static int NewPropertyBlock(this ScriptTest script, out PropertyBlock values)
    {
        MessageReader answer = Call.To(MethodSigCS.MaterialPropertyBlock_Alloc).With(script.NewTwin()).Send();
        int handle = answer.Read<int>();
        values = new PropertyBlock(answer.Read<long>());
        return handle;
    }

    internal static int NewMesh(this ScriptTest script, out Mesh mesh)
    {
        int handle = script.HandleOf(Call.To(MethodSigCS.Asset_Mesh_Create).Send().Read<Twin>());
        mesh = new Mesh(Call.To(MethodSigCS.Asset_Mesh_GetInstanceID).With(handle).Send().Read<int>());
        return handle;
    }
}
