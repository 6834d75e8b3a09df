/*
 * Gives physics tests a common scene and helpers to fill it, step it and compare results. What Add
 * makes hangs under one root object, and AddBox, AddSphere and AddFloor build on Add, so Dispose
 * can remove it all by destroying the root. Dispose then asserts that the default scene is empty,
 * since a collider left there would disturb later tests.
 */
using System.Numerics;
using Engine;
using Xunit;

namespace Tests.Physics;

/// <summary>A scene of colliders that ends with the test.</summary>
public abstract class PhysicsTest : IDisposable
{
    private readonly GameObject _root = new("physics");

    protected static PhysicsScene Scene => Engine.Physics.DefaultScene;

    public void Dispose()
    {
        EngineObject.DestroyImmediate(_root);
        Scene.Simulate(0.001f); // lets the world forget the contacts of what is gone
        Assert.True(Scene.IsEmpty);
        GC.SuppressFinalize(this);
    }

    /// <summary>Takes everything away, for the next scene of the same test.</summary>
    protected void Clear()
    {
        // Ends only because DestroyImmediate takes the child off at once, which makes the next one
        // child 0.
        while (_root.Transform.ChildCount > 0)
            EngineObject.DestroyImmediate(_root.Transform.GetChild(0).GameObject);
    }

    protected GameObject Add(string name, Vector3 position)
    {
        var added = new GameObject(name);
        added.Transform.SetParent(_root.Transform);
        added.Transform.Position = position;
        return added;
    }

    protected BoxCollider AddBox(Vector3 position, Vector3 size, string name = "box")
    {
        var box = Add(name, position).AddComponent<BoxCollider>()!;
        box.Size = size;
        return box;
    }

    protected SphereCollider AddSphere(Vector3 position, float radius, string name = "sphere")
    {
        var sphere = Add(name, position).AddComponent<SphereCollider>()!;
        sphere.Radius = radius;
        return sphere;
    }

    /// <summary>A floor whose top is at height 0.</summary>
    protected BoxCollider AddFloor() => AddBox(new Vector3(0, -0.5f, 0), new Vector3(100, 1, 100), "floor");

    /// <summary>
    /// Steps the scene directly, without MainLoop: 50 steps simulate one second.
    /// </summary>
    protected static void Step(int count)
    {
        for (int i = 0; i < count; i++)
            Scene.Simulate(0.02f);
    }

    /// <summary>
    /// The comparison is strict, so a NaN position fails too.
    /// </summary>
    protected static void AssertNear(Vector3 expected, Vector3 actual, float tolerance = 1e-3f) =>
        Assert.True(Vector3.Distance(expected, actual) < tolerance, $"expected {expected}, got {actual}");

    protected static void AssertNear(float expected, float actual, float tolerance = 1e-3f) =>
        Assert.True(MathF.Abs(expected - actual) < tolerance, $"expected {expected}, got {actual}");
}
