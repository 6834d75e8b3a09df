using System.Numerics;
using System.Reflection;
using Engine;
using Game.Client;
using Tests.Harness;
using Tests.RenderPipeline;
using Tulk;
using Mesh = Game.Calls.Mesh;

namespace Tests.RenderBindings;

/// <summary>
/// A picture that the script builds by itself, through its own calls: a camera 10 in front of the plane z = 0, of which it
/// sees 2 by 2 with the origin in the middle.
/// </summary>
internal sealed class ScriptStage : IDisposable
{
    internal const int Size = 64;
    private readonly ScriptTest _script;
    private readonly PipelineHarness _pipeline;
    private readonly Dictionary<string, int> _types = [];
    private readonly (PropertyInfo Setting, object? Value)[] _lighting =
        [.. typeof(SceneLighting).GetProperties().Where(static p => p.CanWrite && p.Name != nameof(SceneLighting.Sun)).Select(static p => (p, p.GetValue(null)))];

    /// <summary>Starts the script on this thread.</summary>
    internal ScriptStage(ScriptTest script)
    {
        _script = script;
        _pipeline = new PipelineHarness(Size, Size);
        if (!ManagedInvokeBridge.Setup())
            throw new InvalidOperationException("The system cannot be set up.");
        (_, int camera, int place) = AddObject("Camera");
        new Game.Calls.Transform(place).Position = new Vector3(0, 0, -10);
        int id = Call.To(MethodSigCS.Camera_GetInstanceID).With(camera).Send().Read<int>();
        Camera = new Game.Calls.Camera(id) { Orthographic = true, OrthographicSize = 1, ClearMode = CameraClearMode.SolidColor };
    }

    internal Game.Calls.Camera Camera { get; }

    /// <summary>An object with one component: their handles, and the instance id that names its place.</summary>
    internal (int Object, int Component, int Id) AddObject(string component)
    {
        int handle = Call.To(MethodSigCS.GO_AllocWithName).With(_script.NewTwin()).With(component).Send().Read<int>();
        return (handle, AddComponent(handle, component), Call.To(MethodSigCS.GO_GetInstanceID).With(handle).Send().Read<int>());
    }

    internal int AddComponent(int gameObject, string name)
    {
        if (!_types.TryGetValue(name, out int type))
        {
            type = Call.To(MethodSigCS.Component_TypeBind).With(_script.NewTwin()).With(false).With(name).With(true).Send().Read<int>();
            _types.Add(name, type);
        }
        return Call.To(MethodSigCS.Component_CreateAddWrap).With(_script.NewTwin()).With(gameObject).With(type).Send().Read<int>();
    }

    /// <summary>An object that shows a mesh with a material, both by handle: its renderer and the id of its place.</summary>
    internal (int Renderer, Game.Calls.Transform Place) Show(int mesh, int material)
    {
        (int gameObject, int renderer, int id) = AddObject("MeshRenderer");
        int filter = AddComponent(gameObject, "MeshFilter");
        Call.To(MethodSigCS.MeshFilter_setSharedMesh).With(filter).With(mesh).Send();
        Call.To(MethodSigCS.Renderer_SetSharedMaterial).With(renderer).With(material).Send();
        return (renderer, new Game.Calls.Transform(id));
    }

    /// <summary>A square of half a unit around its own origin.</summary>
    internal int NewSquare()
    {
        int handle = _script.NewMesh(out Mesh mesh);
        mesh.SetVertices([new(-0.25f, -0.25f, 0), new(-0.25f, 0.25f, 0), new(0.25f, 0.25f, 0), new(0.25f, -0.25f, 0)]);
        mesh.SetTriangles([0, 1, 2, 0, 2, 3]);
        mesh.RecalculateNormals();
        return handle;
    }

    internal (int Handle, Game.Calls.Material Material) NewMaterial(string shader = "Drovan/Unlit")
    {
        int shaderHandle = HandleOf(Call.To(MethodSigCS.Asset_Shader_Find).With(shader).Send());
        int handle = HandleOf(Call.To(MethodSigCS.Asset_Material_CreateWithShader).With(shaderHandle).Send());
        return (handle, MaterialOf(handle));
    }

    internal static Game.Calls.Material MaterialOf(int handle) =>
        new(Call.To(MethodSigCS.Asset_Material_GetInstanceID).With(handle).Send().Read<int>());

    internal int HandleOf(MessageReader answer) => _script.HandleOf(answer.Read<Twin>());

    /// <summary>Draws a frame. Coordinates are those of the plane.</summary>
    internal static Picture Draw() => new(PipelineHarness.Draw());

    public void Dispose()
    {
        ManagedInvokeBridge.Release(skip_script_release: false);
        foreach (var (setting, value) in _lighting)
            setting.SetValue(null, value);
        _pipeline.Dispose();
    }
}

internal sealed record Picture(Color32[] Pixels)
{
    internal Color32 this[float x, float y] =>
        Pixels[(int)((y + 1) / 2 * ScriptStage.Size) * ScriptStage.Size + (int)((x + 1) / 2 * ScriptStage.Size)];

    /// <summary>Pixels that are not as in another picture.</summary>
    internal int CountDifferences(Picture other) => Pixels.Zip(other.Pixels).Count(pair => pair.First != pair.Second);
}
