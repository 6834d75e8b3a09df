/*
 * Builds random scenes of rigid bodies from one seeded sequence and compares where they end up
 * with what mechanics or the walls of a room demand. The tests hand a scene to Try, which picks a
 * kind of floor, runs the scene, collects the fault it answers with and clears up before the next.
 * AddPanel reads that choice, so it must be made before a scene builds anything. A fault answered
 * as text is forgiven once, whereas an assertion inside a scene ends the test.
 */
using System.Numerics;
using Engine;
using Engine.Navigation;
using Tests.Paths;
using Xunit;

namespace Tests.Physics;

/// <summary>
/// Small scenes that chance puts together, fifty of each kind: a solver that does well in one may fail in the next. One of them
/// may be a little off, but nothing may ever get out of its room.
/// </summary>
public sealed class RandomBodyTests : PhysicsTest
{
    private const int Scenes = 50;
    /// <summary>
    /// These only feed the expected results; nothing here passes them to the engine. If its gravity
    /// or default friction changes, they must change too.
    /// </summary>
    private const float Gravity = 9.81f, Friction = 0.6f;

    /// <summary>The room reaches so far from its middle to each wall, and up to its ceiling.</summary>
    private const float Half = 2, High = 4;

    /// <summary>
    /// The seed is fixed, and xunit makes a new instance for each test case, so a case meets the
    /// same scenes in each run. One more or one fewer draw shifts all that follow it.
    /// </summary>
    private readonly Random _random = new(1);
    private Floor _floor;

    public enum Mover { Body, Collider, Agent }

    public enum Thing { Ball, Box, Table }

    private enum Floor { Slab, Planks, CutMesh }

    /// <summary>What presses them has no regard for the room that it leaves. It comes from above or from the side, waits, and is gone.</summary>
    [Theory]
    [InlineData(Mover.Body)]
    [InlineData(Mover.Collider)]
    [InlineData(Mover.Agent)]
    public void What_is_pressed_against_floor_or_wall_stays_in_the_room(Mover mover)
    {
        using var walkable = new Ground((new Rect(-Half, -Half, 2 * Half - 0.3f, 2 * Half), 0));
        Try(() =>
        {
            AddRoom();
            bool isAbove = mover != Mover.Agent && _random.Next(2) == 0, isPile = _random.Next(2) == 0;
            int count = _random.Next(1, 5);
            // The gap that a box-shaped press leaves is 0.2 to 0.7 of a thing's size, so the
            // things cannot fit: at size 0.4 it may be 0.2.
            float size = Between(0.2f, 0.5f), left = size * Between(0.2f, 0.7f);
            var things = new Rigidbody[count];
            for (int i = 0; i < count; i++)
            {
                // In units of size. In a row they stand 1.9 apart, as a table of 1.6 by 1 has a
                // diagonal of about 1.89 and so meets no neighbour however it is turned.
                Vector3 place = isPile ? new Vector3(0, i * 1.05f, 0) : new Vector3(0, 0, (i - (count - 1) / 2f) * 1.9f);
                things[i] = AddThing((Thing)_random.Next(3), place * size + new Vector3(isAbove ? 0 : Half - size, size / 2, 0), size);
                things[i].CollisionDetectionMode = CollisionDetectionMode.Continuous;
            }

            Vector3 from = isAbove ? new Vector3(0, High - 0.5f, 0) : new Vector3(-1, 1, 0);
            Vector3 way = isAbove ? new Vector3(0, left + 0.1f - from.Y, 0) : new Vector3(Half - left - 0.1f - from.X, 0, 0);
            float speed = Between(0.5f, 3), frame = _random.Next(2) == 0 ? 1 / 20f : 1 / 60f;
            GameObject press = Add("press", from);
            Action<Vector3> move = MakeMove(press, mover, isAbove ? new Vector3(2, 0.2f, 2) : new Vector3(0.2f, 1.9f, 3), speed);
            // After arriving it goes on counting for half a second, while the clamp below holds
            // the press at its end. A way of 3 at speed 2 takes 1.5 seconds, then 0.5 of waiting.
            for (float gone = 0; gone < way.Length() + 0.5f * speed; gone += speed * frame)
            {
                move(from + way * MathF.Min(gone / way.Length(), 1));
                MainLoop.RunFrame(frame);
            }
            EngineObject.DestroyImmediate(press);
            Step(50);

            Vector3 low = new(-Half, 0, -Half), high = new(Half, High, Half);
            // A position that clamping leaves unchanged lies in the room. This throws rather than
            // answering a fault, so not even one scene may break it.
            Assert.All(things, thing => Assert.Equal(Vector3.Clamp(thing.Position, low, high), thing.Position));
            float lowest = things.Min(LowestOf);
            return lowest > -0.05f ? null : $"one of {count} lies {-lowest} m deep in the floor";
        });
    }

    /// <summary>Friction brakes a landing by as much of the fall as it does of the weight afterwards. A ball ends up rolling.</summary>
    [Theory]
    [InlineData(Thing.Ball)]
    [InlineData(Thing.Box)]
    [InlineData(Thing.Table)]
    public void What_lands_flat_goes_on_as_friction_says(Thing kind) => Try(() =>
    {
        AddPanel(12, 12);
        float speed = Between(2, 6), drop = Between(0.02f, 1.5f), size = Between(0.3f, 0.8f), heading = Between(0, MathF.Tau);
        var along = new Vector3(MathF.Cos(heading), 0, MathF.Sin(heading));
        Rigidbody thing = AddThing(kind, along * -5 + new Vector3(0, size / 2 + drop, 0), size);
        Vector3 start = thing.Position - new Vector3(0, drop, 0);
        thing.Velocity = along * speed;
        Step(100);
        // A ball slides at first and loses speed while it gains spin, until it rolls at 5/7 of its
        // first speed, whatever the friction: 3.5 becomes 2.5.
        if (kind == Thing.Ball)
            return Compare(along * speed * 5 / 7, thing.Velocity, 0.05f * speed);
        // The impact takes Friction * Gravity * fall from the speed, but no more than there is.
        // Dropped by 1 at speed 5, a box falls for 0.45 s, keeps 5 - 2.66 = 2.34, and slides 0.47
        // further after 2.26 in the air.
        float fall = MathF.Sqrt(2 * drop / Gravity), left = MathF.Max(speed - Friction * Gravity * fall, 0);
        float way = speed * fall + left * left / (2 * Friction * Gravity);
        return Compare(start + along * way, thing.Position, 0.1f + 0.05f * way);
    });

    /// <summary>They stand side by side or on each other, and may be lighter or heavier.</summary>
    [Fact]
    public void What_falls_on_boxes_stays_there() => Try(() =>
    {
        AddPanel(6, 6);
        int count = _random.Next(1, 4);
        bool isPile = _random.Next(2) == 0;
        // The height of the load's middle once it rests: on a pile of 3 with size 0.5 it is 0.5 *
        // 3.5 = 1.75, on a row 0.5 * 1.5 = 0.75.
        float size = Between(0.3f, 0.8f), top = size * (isPile ? count + 0.5f : 1.5f), highest = 0;
        for (int i = 0; i < count; i++)
        {
            Vector3 place = isPile ? new Vector3(0, i + 0.5f, 0) : new Vector3((i - (count - 1) / 2f) * 1.3f, 0.5f, 0);
            AddBox(place * size, new Vector3(size)).GameObject.AddComponent<Rigidbody>();
        }
        BoxCollider box = AddBox(new Vector3(0, top + Between(0.1f, 2), 0), new Vector3(isPile ? 1 : count * 1.3f, 1, 1) * size);
        Rigidbody load = box.GameObject.AddComponent<Rigidbody>()!;
        load.Mass = MathF.Pow(50, Between(-1, 1));
        Step(35); // until it has landed
        for (int i = 0; i < 40; i++)
        {
            Step(1);
            highest = MathF.Max(highest, load.Position.Y);
        }
        return highest < top + 0.05f ? null : $"{load.Mass} kg rise by {highest - top} m";
    });

    /// <summary>Friction holds a box up to 31 degrees. A ball is rolled uphill, and has come back when the time is up.</summary>
    [Theory]
    [InlineData(Thing.Ball)]
    [InlineData(Thing.Box)]
    public void On_a_slope_things_move_as_they_must_or_sleep(Thing kind) => Try(() =>
    {
        const float seconds = 4;
        bool isBall = kind == Thing.Ball, holds = !isBall && _random.Next(2) == 0;
        // Friction of 0.6 gives way at atan 0.6, about 30.96 degrees. Boxes get no angle between
        // 30 and 31.5, where tiny errors could decide the outcome.
        float degrees = isBall ? Between(0.5f, 10) : holds ? Between(5, 30) : Between(31.5f, 35), size = Between(0.3f, 0.8f);
        Transform slope = AddPanel(12, 12);
        slope.EulerAngles = new Vector3(degrees, 0, 0);
        (float sine, float cosine) = MathF.SinCos(degrees * MathF.PI / 180);
        // A ball starts uphill just so fast that it is back after 4 seconds: at 5 degrees it is
        // pulled by 0.61, starts at 1.22 and turns round after 2 seconds. A box starts at rest,
        // and one that slides is pulled by its weight less friction.
        float pull = Gravity * (isBall ? sine * 5 / 7 : holds ? 0 : sine - Friction * cosine), speed = isBall ? pull * seconds / 2 : 0;
        Rigidbody thing = AddThing(kind, slope.Up * size / 2, size);
        thing.Transform.Rotation = slope.Rotation;
        thing.Velocity = slope.Forward * -speed;
        thing.AngularVelocity = slope.Right * (-speed * 2 / size);
        Vector3 end = thing.Position + slope.Forward * (pull * seconds / 2 - speed) * seconds;
        Step((int)(seconds / 0.02f));
        if (thing.IsSleeping != holds)
            return $"at {degrees} degrees it {(holds ? "stays awake" : "sleeps")}";
        return Compare(end, thing.Position, 0.02f + 0.1f * pull * seconds);
    });

    private static string? Compare(Vector3 expected, Vector3 actual, float tolerance) =>
        Vector3.Distance(expected, actual) < tolerance ? null : $"expected {expected}, got {actual}";

    /// <param name="scene">Answers what is wrong in it, if anything.</param>
    private void Try(Func<string?> scene)
    {
        var wrong = new List<string>();
        for (int i = 0; i < Scenes; i++)
        {
            _floor = (Floor)_random.Next(3);
            if (scene() is { } fault)
                wrong.Add($"Scene {i}, {_floor}: {fault}");
            Clear();
        }
        Assert.True(wrong.Count <= 1, string.Join("\n", wrong));
    }

    private float Between(float low, float high) => low + (high - low) * _random.NextSingle();

    private static float LowestOf(Rigidbody thing)
    {
        var parts = new List<Collider>();
        thing.GameObject.GetComponents(parts);
        return parts.Min(part => part.Bounds.Min.Y);
    }

    private Rigidbody AddThing(Thing kind, Vector3 place, float size)
    {
        GameObject thing = Add(kind.ToString(), place);
        if (kind == Thing.Ball)
            thing.AddComponent<SphereCollider>()!.Radius = size / 2;
        if (kind == Thing.Box)
            thing.AddComponent<BoxCollider>()!.Size = new Vector3(size);
        if (kind == Thing.Table)
        {
            // The plate fills the upper half and two feet, flush with its ends, the lower. So a
            // table is as high as a ball or box of the same size, and rests at size / 2 too.
            AddPart(0, 0.25f, 1.6f);
            AddPart(-0.6f, -0.25f, 0.4f);
            AddPart(0.6f, -0.25f, 0.4f);
        }
        thing.Transform.EulerAngles = new Vector3(0, Between(0, 360), 0);
        var body = thing.AddComponent<Rigidbody>()!;
        (body.MaxAngularVelocity, body.AngularDrag) = (100, 0);
        return body;

        void AddPart(float x, float y, float length)
        {
            var part = thing.AddComponent<BoxCollider>()!;
            (part.Center, part.Size) = (new Vector3(x, y, 0) * size, new Vector3(length, 0.5f, 1) * size);
        }
    }

    /// <summary>
    /// The answer is called once a frame with the place where the press should be. An agent only
    /// gets a goal and walks there by itself, a collider without a body is put there at once, and a
    /// kinematic body is moved by the simulation.
    /// </summary>
    private static Action<Vector3> MakeMove(GameObject press, Mover mover, Vector3 size, float speed)
    {
        if (mover == Mover.Agent)
        {
            var pill = press.AddComponent<CapsuleCollider>()!;
            (pill.Radius, pill.Height) = (0.3f, 2);
            var agent = press.AddComponent<NavMeshAgent>()!;
            (agent.BaseOffset, agent.Speed, agent.Acceleration) = (1, speed, 100);
            return to => agent.Destination = to with { Y = 0 };
        }
        press.AddComponent<BoxCollider>()!.Size = size;
        if (mover == Mover.Collider)
            return to => press.Transform.Position = to;
        var body = press.AddComponent<Rigidbody>()!;
        body.IsKinematic = true;
        return body.MovePosition;
    }

    private void AddRoom()
    {
        AddPanel(2 * Half + 1, 2 * Half + 1);
        AddBox(new Vector3(0, High + 0.5f, 0), new Vector3(2 * Half + 1, 1, 2 * Half + 1), "ceiling");
        for (int i = 0; i < 4; i++)
        {
            Quaternion turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, i * MathF.PI / 2);
            // Tips the panel so that its top looks towards negative Z and its width becomes
            // height. In turn * upright this happens first; the quarter turn then takes the wall
            // to its side, still facing inwards.
            Quaternion upright = Quaternion.CreateFromAxisAngle(Vector3.UnitX, -MathF.PI / 2);
            AddPanel(2 * Half + 1, High).SetPose(Vector3.Transform(new Vector3(0, High / 2, Half), turn), turn * upright);
        }
    }

    /// <summary>A flat, thin piece of floor or wall. The middle of its top is the origin.</summary>
    private Transform AddPanel(float length, float width)
    {
        // Boxes are attached while the panel lies unturned at the origin, so callers can pose the
        // whole afterwards by this one transform.
        Transform panel = Add("panel", Vector3.Zero).Transform;
        if (_floor == Floor.CutMesh)
        {
            panel.GameObject.AddComponent<MeshCollider>()!.SharedMesh = CutBadly(length, width);
            return panel;
        }
        int count = _floor == Floor.Slab ? 1 : (int)(width * 3);
        for (int i = 0; i < count; i++)
        {
            var place = new Vector3(0, -0.05f, (i + 0.5f) * width / count - width / 2);
            AddBox(place, new Vector3(length, 0.1f, width / count)).Transform.SetParent(panel);
        }
        return panel;
    }

    /// <summary>Each second row of squares begins half a square earlier, and corners that belong together are not quite in one place.</summary>
    private Mesh CutBadly(float length, float width)
    {
        var corners = new List<Vector3>();
        for (int row = 0; row < width; row++)
        {
            for (float x = row % 2 * -0.5f; x < length; x++)
            {
                foreach ((int right, int far) in (ReadOnlySpan<(int, int)>)[(0, 0), (0, 1), (1, 1), (0, 0), (1, 1), (1, 0)])
                {
                    // Drawn anew for each triangle corner, so two that should meet may be up to
                    // 2e-5 apart along an axis. The mesh shares no vertices, and its indices
                    // simply count up.
                    var error = new Vector3(Between(-1, 1), Between(-1, 1), Between(-1, 1)) * 1e-5f;
                    corners.Add(new Vector3(x + right - length / 2, 0, row + far - width / 2) + error);
                }
            }
        }
        var mesh = new Mesh();
        mesh.SetVertices([.. corners]);
        mesh.SetIndices([.. Enumerable.Range(0, corners.Count)]);
        return mesh;
    }
}
