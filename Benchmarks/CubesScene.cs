/*
 * Builds a repeatable scene of cubes on a square grid, with ground, sun and camera, for benchmarks
 * that need many moving objects. The constructor creates everything under one root, Move sets the
 * pose of the cubes for a given time, and Dispose destroys the root with all that hangs on it.
 * Poses and colours follow from index and time alone, so two runs with equal counts draw the same
 * frames.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Benchmarks;

/// <summary>
/// Separately moving cubes over a ground, one directional light and plain ambient light, computed in gamma space. The
/// figures in docs/benchmarks.md hold for exactly these numbers.
/// </summary>
internal sealed class CubesScene : IDisposable
{
    internal const int Width = 640;
    internal const int Height = 360;
    /// <summary>
    /// Ambient and sun add up to 1, so the light on a face turned straight to the sun does not
    /// exceed full strength.
    /// </summary>
    private const float Ambient = 0.35f;
    private const float Diffuse = 0.65f;

    private readonly GameObject _root = new("Cubes");
    private readonly Transform[] _cubes;
    private readonly int _side;
    private readonly float _gap;

    internal CubesScene(int count)
    {
        // The smallest square that holds the count, spread over 96 units whatever the number: 200
        // cubes give a side of 15 and a gap of 6.4.
        _side = (int)MathF.Ceiling(MathF.Sqrt(count));
        _gap = 96f / _side;
        var material = new Material(Shader.Find("Drovan/SimpleLit")!);
        _cubes = new Transform[count];
        for (int i = 0; i < count; i++)
            _cubes[i] = AddCube(material, ColorOf(i)).Transform;
        // The ground is not kept in _cubes, so Move leaves it alone.
        Transform ground = AddCube(material, new Color(110 / 255f, 120 / 255f, 100 / 255f)).Transform;
        ground.Position = new Vector3(0, -0.05f, 0);
        ground.LocalScale = new Vector3(100, 0.1f, 100);

        SceneLighting.AmbientMode = AmbientMode.Flat;
        SceneLighting.AmbientSkyColor = new Color(Ambient, Ambient, Ambient);
        Sun = Add<Light>("Sun");
        Sun.Type = LightType.Directional;
        Sun.Intensity = Diffuse;
        // The vector in brackets points towards the sun; the minus turns it into the direction in
        // which the light travels.
        Sun.Transform.Rotation = Rotation.LookAlong(-new Vector3(0.5f, 1, -0.3f), Vector3.UnitY);

        Camera camera = Add<Camera>("Camera");
        camera.FieldOfView = 45;
        camera.NearClipPlane = 1;
        camera.FarClipPlane = 200;
        camera.AllowHdr = false;
        camera.ClearMode = CameraClearMode.SolidColor;
        camera.BackgroundColor = new Color(0.5f, 0.7f, 0.9f);
        camera.Transform.Position = new Vector3(0, 42, -84);
        camera.Transform.LookAt(new Vector3(0, 0, -6), Vector3.UnitY);
    }

    internal Light Sun { get; }

    public void Dispose() => EngineObject.DestroyImmediate(_root);

    /// <summary>Every cube turns and swings for itself.</summary>
    internal void Move(float time)
    {
        for (int i = 0; i < _cubes.Length; i++)
        {
            // Speeds repeat after seven cubes, from 0.5 to 2 radians a second, while the index
            // shifts the starting angle.
            float aboutY = i + time * (0.5f + i % 7 * 0.25f);
            float aboutX = i * 0.5f + time;
            var (sinX, cosX) = MathF.SinCos(aboutX);
            var (sinHalfY, cosHalfY) = MathF.SinCos(aboutY / 2);
            var (sinHalfX, cosHalfX) = MathF.SinCos(aboutX / 2);
            // Subtracting half the side centres the grid: with a side of 15, column 0 lies at -7 *
            // 6.4 = -44.8 and column 14 at 44.8. The sine adds a swing of half a unit.
            float x = (i % _side - (_side - 1) * 0.5f) * _gap + sinX * 0.5f;
            float z = (i / _side - (_side - 1) * 0.5f) * _gap + cosX * 0.5f;
            // About x first, then about y; both turn the other way since z is mirrored.
            var rotation = new Quaternion(-sinHalfX * cosHalfY, -sinHalfY * cosHalfX, sinHalfX * -sinHalfY, cosHalfX * cosHalfY);
            // The height stays between 0.5 and 2.5, above the ground.
            _cubes[i].SetLocalPose(new Vector3(x, 1.5f + MathF.Sin(aboutY), -z), rotation);
        }
    }

    private static Color ColorOf(int index)
    {
        // The product wraps around in 32 bits. Seven bits for each channel give values from 64 to
        // 191, neither very dark nor very bright: index 0 becomes (64, 64, 64) and index 1 (185,
        // 119, 94).
        uint hash = (uint)index * 2654435761;
        return new Color32((byte)(64 + (hash >> 8 & 127)), (byte)(64 + (hash >> 16 & 127)), (byte)(64 + (hash >> 24 & 127)));
    }

    private T Add<T>(string name) where T : Component
    {
        var made = new GameObject(name);
        made.Transform.SetParent(_root.Transform);
        return made.AddComponent<T>()!;
    }

    private MeshRenderer AddCube(Material material, Color color)
    {
        MeshRenderer cube = Add<MeshRenderer>("Cube");
        cube.GameObject.AddComponent<MeshFilter>()!.SharedMesh = PrimitiveMeshes.Get(PrimitiveKind.Cube);
        cube.SharedMaterial = material;
        // The colour sits in a block of the cube's own, so that the cubes can differ and still
        // share one material.
        var own = new MaterialPropertyBlock();
        own.SetColor(Shader.PropertyToId("_BaseColor"), color);
        cube.SetPropertyBlock(own);
        return cube;
    }
}
