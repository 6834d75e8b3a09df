/*
 * Checks what the physics step does where bodies meet, and what it tells the scripts on them. For
 * the messages, Listen attaches a Listener whose callbacks write lines to the shared list _heard
 * and keep the last collision, and the test compares these after some calls of Step. For the
 * motion, tests throw, drop and slide bodies and compare the result with what friction and
 * momentum give, using a friction of 0.6 and steps of 0.02 s. Layer settings are global, so the
 * tests that change them turn them back.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;
using Xunit;

namespace Tests.Physics;

public sealed class ContactTests : PhysicsTest
{
    /// <summary>
    /// The listeners of a test share this list, so it also shows the order between objects. xUnit
    /// makes a new instance for each test, and so it begins empty.
    /// </summary>
    private readonly List<string> _heard = [];

    private sealed class Listener : ContactListener
    {
        public ContactTests Test = null!;
        public Action<string>? Heard;
        public Collision Last;

        protected override void OnTriggerEnter(Collider? other) => Hear("trigger enter", other);

        protected override void OnTriggerStay(Collider? other) => Hear("trigger stay", other);

        protected override void OnTriggerExit(Collider? other) => Hear("trigger exit", other);

        protected override void OnCollisionEnter(Collision collision) => Hear("enter", collision.Collider, collision);

        protected override void OnCollisionStay(Collision collision) => Hear("stay", collision.Collider, collision);

        protected override void OnCollisionExit(Collision collision) => Hear("exit", collision.Collider, collision);

        private void Hear(string what, Collider? other, Collision collision = default)
        {
            // The contacts are copied so that Last stays as it was heard, whatever becomes of the
            // memory behind them. A trigger leaves a blank collision here.
            Last = collision with { Contacts = collision.Contacts.AsSpan().ToArray() };
            string line = $"{Name} {what} {(other == null ? "none" : other.Name)}";
            // Only a line equal to the one before is left out, so twenty stays of one listener
            // give one line, but two listeners that speak in turn write anew in each step.
            if (Test._heard.Count == 0 || Test._heard[^1] != line)
                Test._heard.Add(line);
            // This comes last: a handler can read Last, and one that throws has its line in the
            // list already.
            Heard?.Invoke(what);
        }
    }

    private Listener Listen(GameObject target)
    {
        var listener = target.AddComponent<Listener>()!;
        listener.Test = this;
        return listener;
    }

    [Fact]
    public void A_trigger_tells_both_objects_when_something_passes_through()
    {
        BoxCollider zone = AddBox(Vector3.Zero, Vector3.One, "zone");
        zone.IsTrigger = true;
        Listen(zone.GameObject);
        var body = Add("body", new Vector3(-2, 0, 0)).AddComponent<Rigidbody>()!;
        SphereCollider part = AddSphere(new Vector3(-2, 0, 0), 0.2f, "part");
        // The body has no collider of its own. The zone is told of the part it met, while the
        // callback on the other side goes to the listener on the body.
        part.Transform.SetParent(body.Transform);
        body.UseGravity = false;
        body.Velocity = new Vector3(4, 0, 0);
        Listen(body.GameObject);

        Step(50);
        Assert.True(body.Position.X > 1.9f);
        Assert.Equal(
            ["zone trigger enter part", "body trigger enter zone", "zone trigger stay part", "body trigger stay zone"],
            _heard[..4]);
        Assert.Equal(["zone trigger exit part", "body trigger exit zone"], _heard[^2..]);
        Assert.Equal(1, _heard.Count(l => l == "zone trigger enter part"));
    }

    [Fact]
    public void A_collider_that_becomes_a_trigger_tells_of_what_stands_still_in_it()
    {
        AddBox(Vector3.Zero, Vector3.One, "statue").GameObject.AddComponent<Rigidbody>()!.IsKinematic = true;
        BoxCollider zone = AddBox(Vector3.Zero, new Vector3(3), "zone");
        Listen(zone.GameObject);
        // A static collider and a kinematic body do not collide, so nothing may be heard until the
        // zone becomes a trigger.
        Step(2);
        zone.IsTrigger = true;
        Step(2);
        Assert.Equal(["zone trigger enter statue", "zone trigger stay statue"], _heard);
    }

    [Fact]
    public void A_collision_reports_the_weight_that_it_carries()
    {
        AddFloor();
        var body = AddBox(new Vector3(0, 0.5f, 0), Vector3.One).GameObject.AddComponent<Rigidbody>()!;
        body.Mass = 3;
        Listener listener = Listen(body.GameObject);
        Step(20);
        Assert.Equal(["box enter floor", "box stay floor"], _heard);
        // The impulse is that of one step: 3 * 9.81 * 0.02 = 0.589.
        AssertNear(new Vector3(0, 3 * 9.81f * 0.02f, 0), listener.Last.Impulse, 0.01f);
        Assert.Equal(4, listener.Last.Contacts.Count);
        Assert.All(listener.Last.Contacts, c =>
        {
            AssertNear(Vector3.UnitY, c.Normal);
            AssertNear(0, c.Point.Y, 0.005f);
            Assert.Equal("floor", c.OtherCollider!.Name);
        });

        _heard.Clear();
        Step(20); // falls asleep
        Assert.True(body.IsSleeping);
        // Stays from before it fell asleep are dropped, so the list then shows that a sleeping
        // body reports none.
        _heard.Clear();
        Step(5);
        Assert.Empty(_heard);
        body.Velocity = new Vector3(0, 5, 0);
        Step(5);
        Assert.Equal("box exit floor", _heard[^1]);
    }

    /// <summary>Each callback may break the others' ground: what is told later must still arrive.</summary>
    [Fact]
    public void Callbacks_may_destroy_and_replace_what_takes_part()
    {
        AddFloor();
        var boxes = new List<GameObject>();
        for (int i = 0; i < 3; i++)
        {
            // A centre at 0.49 puts each box a centimetre into the floor, so all three touch it in
            // the first step.
            GameObject box = AddBox(new Vector3(i * 3, 0.49f, 0), Vector3.One, "box" + i).GameObject;
            box.AddComponent<Rigidbody>();
            Listen(box);
            boxes.Add(box);
        }
        // The first callback takes away the floor, its own object and the listener of a box that
        // is still to be told. The others must then hear of a collider that is gone, shown as
        // none, and the new listener gets what the old one would have.
        boxes[0].GetComponent<Listener>()!.Heard = what =>
        {
            EngineObject.DestroyImmediate(GameObject.Find("floor"));
            EngineObject.DestroyImmediate(boxes[0]);
            EngineObject.DestroyImmediate(boxes[1].GetComponent<Listener>());
            Listen(boxes[1]);
            Assert.True(Scene.Raycast(new Vector3(3, 5, 0), -Vector3.UnitY, out _));
            throw new InvalidOperationException("broken callback");
        };
        using var log = new LogCapture();
        Step(1);
        Assert.Equal(["box0 enter floor", "box1 enter none", "box2 enter none"], _heard);
        Assert.Contains("broken callback", Assert.Single(log.Errors));

        _heard.Clear();
        Step(1);
        Assert.Equal(["box1 exit none", "box2 exit none"], _heard);
    }

    [Fact]
    public void Colliders_meet_as_layers_masks_and_pairs_allow()
    {
        BoxCollider floor = AddFloor();
        floor.GameObject.Layer = Layers.Water;
        var ball = AddSphere(new Vector3(0, 0.5f, 0), 0.5f);
        var body = ball.GameObject.AddComponent<Rigidbody>()!;
        // Each call starts anew at rest on the floor. Ten steps of free fall are about 0.2 m, well
        // past the limit of 0.1, while a held ball stays near 0.5.
        bool Falls()
        {
            body.Position = new Vector3(0, 0.5f, 0);
            body.Velocity = Vector3.Zero;
            Step(10);
            return body.Position.Y < 0.4f;
        }

        Assert.False(Falls());
        // The pair is ignored in one order and asked for and released in the other, as the order
        // must not matter.
        Engine.Physics.IgnoreCollision(ball, floor);
        Assert.True(Engine.Physics.GetIgnoreCollision(floor, ball));
        Assert.True(Falls());
        Engine.Physics.IgnoreCollision(floor, ball, false);
        Assert.False(Falls());

        ball.ExcludeLayers = 1 << Layers.Water;
        Assert.True(Falls());
        // At equal priority the ball's exclusion beats the floor's inclusion; a higher priority
        // lets the floor decide.
        floor.IncludeLayers = 1 << Layers.Default;
        Assert.True(Falls());
        floor.LayerOverridePriority = 1;
        Assert.False(Falls());
        ball.ExcludeLayers = 0;
        floor.IncludeLayers = 0;

        Engine.Physics.IgnoreLayerCollision(Layers.Water, Layers.Default);
        Assert.True(Falls());
        // The inclusion on the body overrules the global table of layers.
        body.IncludeLayers = 1 << Layers.Water;
        Assert.False(Falls());
        Engine.Physics.IgnoreLayerCollision(Layers.Water, Layers.Default, false);
    }

    [Fact]
    public void A_trigger_hears_nothing_of_layers_that_it_does_not_meet()
    {
        Engine.Physics.IgnoreLayerCollision(Layers.Water, Layers.Default);
        BoxCollider zone = AddBox(Vector3.Zero, Vector3.One, "zone");
        zone.IsTrigger = true;
        zone.GameObject.Layer = Layers.Water;
        zone.GameObject.AddComponent<Rigidbody>()!.IsKinematic = true;
        Listen(zone.GameObject);
        AddBox(Vector3.Zero, Vector3.One, "other");
        Step(3);
        // The layers are set back before the assertion, so a failure does not carry over into
        // other tests.
        Engine.Physics.IgnoreLayerCollision(Layers.Water, Layers.Default, false);
        Assert.Empty(_heard);
    }

    [Theory]
    [InlineData("drop")]
    [InlineData("knock")]
    [InlineData("shot")]
    public void Every_impact_is_reported_with_the_speed_that_it_had(string kind)
    {
        var random = new Random(5);
        for (int run = 0; run < 200; run++)
        {
            float way = 0.05f + 3 * random.NextSingle(), aside = random.NextSingle() * 2 - 1;
            // A drop from 1 m arrives with sqrt(2 * 9.81 * 1) = 4.43 m/s; a knock has 0.5 to 5 and
            // a shot 20 to 200.
            float speed = kind == "drop" ? MathF.Sqrt(2 * 9.81f * way) : (kind == "knock" ? 0.5f : 20) * (1 + 9 * random.NextSingle());
            Collider other = kind == "knock" ? AddSphere(Vector3.Zero, 0.25f) : AddBox(new Vector3(0, -0.25f, 0), new Vector3(100, 1, 100));
            if (kind == "knock")
                other.GameObject.AddComponent<Rigidbody>()!.UseGravity = false;
            // The gap to the ground is exactly way, since its top is at 0.25 and the radius is
            // 0.25. A knock is off centre by up to 0.45, less than both radii together, so it
            // still hits.
            var ball = AddSphere(new Vector3(aside * 0.45f, 0.5f + way, 0), 0.25f).GameObject.AddComponent<Rigidbody>()!;
            ball.UseGravity = kind == "drop";
            if (kind != "drop")
                ball.Velocity = Vector3.Normalize(new Vector3(kind == "shot" ? aside : 0, -1, 0)) * speed;
            // At 200 m/s a step is 4 m long, and the ground is only 1 m thick.
            if (kind == "shot")
                ball.CollisionDetectionMode = CollisionDetectionMode.Continuous;

            Listener listener = Listen(ball.GameObject);
            float? heard = null;
            // Only the first report counts, as later ones may carry the speed after the impact. If
            // none comes in 400 steps, 0 is compared and the run fails.
            listener.Heard = _ => heard ??= listener.Last.RelativeVelocity.Length();
            for (int step = 0; step < 400 && heard is null; step++)
                Step(1);
            Assert.True(MathF.Abs((heard ?? 0) - speed) < 0.05f * speed, $"run {run}: {heard} instead of {speed}");
            EngineObject.DestroyImmediate(ball.GameObject);
            EngineObject.DestroyImmediate(other.GameObject);
        }
    }

    [Theory]
    [InlineData(false, true)]
    [InlineData(true, true)]
    [InlineData(false, false)]
    [InlineData(true, false)]
    public void What_flies_past_a_post_keeps_its_way(bool isMesh, bool isBall)
    {
        if (isMesh)
            Add("post", Vector3.Zero).AddComponent<MeshCollider>()!.SharedMesh = PrimitiveMeshes.Get(PrimitiveKind.Cube);
        else
            AddBox(Vector3.Zero, Vector3.One, "post");
        for (int i = 0; i < 40; i++)
        {
            // A ball of radius 0.5 passes the post with 2 mm to spare. At 20 m/s a step is 0.4 m,
            // and the starts are spread over that length so that the post is reached at different
            // moments of a step.
            var place = new Vector3(1.002f, 0, -2 - i * 0.01f);
            Collider collider = isBall ? AddSphere(place, 0.5f) : AddBox(place, new Vector3(0.9f, 0.9f, 0.8f));
            collider.Transform.EulerAngles = new Vector3(0, 6, 0); // its front edge comes close to the post
            var body = collider.GameObject.AddComponent<Rigidbody>()!;
            body.UseGravity = false;
            body.Velocity = new Vector3(0, 0, 20);
            Step(10);
            AssertNear(new Vector3(0, 0, 20), body.Velocity);
            EngineObject.DestroyImmediate(body.GameObject);
        }
    }

    /// <summary>Friction makes it roll, which takes two sevenths of its speed along the wall, though it leaves the wall at once.</summary>
    [Fact]
    public void A_ball_thrown_against_a_wall_begins_to_roll_whenever_in_a_step_it_hits()
    {
        AddBox(new Vector3(1, 0, 0), new Vector3(1, 20, 20));
        for (int i = 0; i < 40; i++)
        {
            var ball = AddSphere(new Vector3(-0.5f - i * 0.005f, 0, 0), 0.2f).GameObject.AddComponent<Rigidbody>()!;
            ball.UseGravity = false;
            // Rolling at 5 m/s with radius 0.2 needs 25 rad/s, which the limit must allow.
            ball.MaxAngularVelocity = 100;
            ball.Velocity = new Vector3(10, 7, 0);
            Step(10);
            AssertNear(new Vector3(0, 5, 0), ball.Velocity, 0.1f);
            EngineObject.DestroyImmediate(ball.GameObject);
        }
    }

    /// <summary>
    /// Whatever it does, the ground bears its weight on average, and friction takes 0.6 of that: also when it first falls for a
    /// while and then is struck by the ground.
    /// </summary>
    [Theory]
    [InlineData(CollisionDetectionMode.Discrete)]
    [InlineData(CollisionDetectionMode.Continuous)]
    public void A_crate_that_lands_while_it_flies_sideways_slides_on(CollisionDetectionMode mode)
    {
        AddBox(new Vector3(0, -0.5f, 0), new Vector3(400, 1, 400));
        for (int i = 0; i < 40; i++)
        {
            float height = 0.3f + i * 0.05f;
            var crate = AddBox(new Vector3(0, height + 0.15f, 0), new Vector3(1, 0.3f, 1)).GameObject.AddComponent<Rigidbody>()!;
            crate.CollisionDetectionMode = mode;
            crate.Velocity = new Vector3(12, 0, 0);
            // The steps cover the fall and 0.2 s of sliding. From 1 m that is 0.45 + 0.2 = 0.65 s,
            // or 32 steps, and the expected speed is 12 - 3.77 = 8.23.
            int steps = (int)((MathF.Sqrt(2 * height / 9.81f) + 0.2f) / 0.02f);
            Step(steps);
            AssertNear(12 - 0.6f * 9.81f * 0.02f * steps, crate.Velocity.X, 1.5f);
            EngineObject.DestroyImmediate(crate.GameObject);
        }
    }

    /// <summary>Whatever its form and heading, and also in a game that is seen from the side.</summary>
    [Theory]
    [InlineData(0, BodyConstraints.None)]
    [InlineData(35, BodyConstraints.None)]
    [InlineData(0, BodyConstraints.FreezePositionZ | BodyConstraints.FreezeRotationX | BodyConstraints.FreezeRotationY)]
    public void A_low_table_slides_straight_on_until_friction_stops_it(float heading, BodyConstraints constraints)
    {
        AddFloor();
        GameObject table = Add("table", new Vector3(0, 0.3f, 0));
        table.AddComponent<BoxCollider>()!.Size = new Vector3(1.4f, 0.2f, 0.6f);
        // The feet reach 0.3 below the middle, so the table stands on the ground from the start,
        // and two narrow boxes bear it all.
        foreach (float x in (float[])[-0.6f, 0.6f])
        {
            var foot = table.AddComponent<BoxCollider>()!;
            (foot.Center, foot.Size) = (new Vector3(x, -0.2f, 0), new Vector3(0.2f, 0.2f, 0.6f));
        }
        table.Transform.EulerAngles = new Vector3(0, heading, 0);
        var body = table.AddComponent<Rigidbody>()!;
        body.Constraints = constraints;
        body.Velocity = new Vector3(6, 0, 0);
        Step(100);
        // Friction stops it after 36 / 11.77 = 3.06 m, which takes about one of the two seconds.
        AssertNear(new Vector3(36 / (2 * 0.6f * 9.81f), 0.3f, 0), body.Position, 0.1f);
    }

    [Theory]
    [InlineData(1, 50)]
    [InlineData(1, 500)]
    [InlineData(2, 50)]
    public void What_is_thrown_on_light_boards_is_braked_by_friction_as_on_the_ground(int boards, float mass)
    {
        AddFloor();
        for (int i = 0; i < boards; i++)
            AddBody(new Vector3(0, 0.1f + 0.2f * i, 0), new Vector3(16, 0.2f, 3), 5);
        Rigidbody load = AddBody(new Vector3(-5, 0.2f * boards + 0.5f, 0), Vector3.One, mass);
        load.Velocity = new Vector3(6, -5, 0);
        Step(100);
        // Of the 6 m/s then 3 are left, which last for 9 / 11.77 = 0.76 m from the start at x =
        // -5.
        AssertNear(3 * 3 / (2 * 0.6f * 9.81f), load.Position.X + 5, 0.15f); // the blow has taken 0.6 * 5 m/s

        Rigidbody AddBody(Vector3 position, Vector3 size, float weight)
        {
            var body = AddBox(position, size).GameObject.AddComponent<Rigidbody>()!;
            (body.Mass, body.FreezeRotation) = (weight, true);
            return body;
        }
    }

    /// <summary>The ground holds the board as firmly as the ball drives it back.</summary>
    [Fact]
    public void A_heavy_ball_that_spins_drives_itself_off_and_not_the_light_board_it_falls_on()
    {
        AddFloor();
        var board = AddBox(new Vector3(0, 0.05f, 0), new Vector3(30, 0.1f, 2)).GameObject.AddComponent<Rigidbody>()!;
        board.Mass = 5;
        // The tuple assigns from left to right, so the limit of 100 holds before the spin of 60 is
        // set and cannot cut it.
        var ball = AddSphere(new Vector3(-8, 1.4f, 0), 0.3f).GameObject.AddComponent<Rigidbody>()!;
        (ball.Mass, ball.MaxAngularVelocity, ball.AngularVelocity) = (50, 100, new Vector3(0, 0, -60));
        Step(100);
        AssertNear(0, board.Position.X, 0.02f);
        // The spinning surface moves at 60 * 0.3 = 18 m/s, and a solid ball that comes to roll
        // keeps two sevenths of that, 5.14.
        AssertNear(60 * 0.3f * 2 / 7, ball.Velocity.X, 0.3f); // it rolls
    }

    [Theory]
    [InlineData(50, 0.08f, 1)]
    [InlineData(60, 0.06f, 0.7f)]
    [InlineData(60, 0.08f, 0.1f)]
    public void A_pile_carries_what_lands_on_it_before_it_topples(float mass, float side, float height)
    {
        AddFloor();
        for (int i = 0; i < 3; i++)
            AddBox(new Vector3(0, 0.25f + i * 0.5f, 0), new Vector3(0.5f)).GameObject.AddComponent<Rigidbody>();
        var load = AddBox(new Vector3(side, 1.75f + height, side), new Vector3(0.5f)).GameObject.AddComponent<Rigidbody>()!;
        load.Mass = mass;
        Step(300);
        // On three crates the load rests at 1.5 + 0.25 = 1.75; it may press them together by 0.1
        // but not fall from them.
        Assert.InRange(load.Position.Y, 1.65f, 1.75f);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.05f)]
    public void What_is_much_heavier_comes_to_rest_on_light_crates(float side)
    {
        AddFloor();
        for (int i = 0; i < 2; i++)
            AddBox(new Vector3(0, 0.25f + i * 0.5f, 0), new Vector3(0.5f)).GameObject.AddComponent<Rigidbody>();
        var load = AddBox(new Vector3(side, 1.26f, side), new Vector3(0.5f)).GameObject.AddComponent<Rigidbody>()!;
        load.Mass = 200;
        Step(300);
        // Trembling would keep it awake, so sleep shows that the stack has really come to rest.
        Assert.True(load.IsSleeping);
        Assert.InRange(load.Position.Y, 1.1f, 1.25f);
    }

    /// <summary>It is a body whose script gives it the same speed in each step, as many games do.</summary>
    [Theory]
    [InlineData(3, 3, 1)]
    [InlineData(5.5f, 10, 1)]
    [InlineData(2, 1, 1)]
    [InlineData(3, 5, 2)]
    [InlineData(4, 1, 3)]
    public void Who_walks_on_against_light_crates_before_a_wall_does_not_climb_them(float speed, float mass, int crates)
    {
        AddFloor();
        AddBox(new Vector3(3, 1, 0), new Vector3(1, 2, 8), "wall");
        for (int i = 0; i < crates; i++)
            AddBox(new Vector3(2 - i * 0.52f, 0.25f, 0), new Vector3(0.5f), "crate").GameObject.AddComponent<Rigidbody>()!.Mass = mass;
        Rigidbody walker = AddWalker(new Vector3(-1, 0, 0));
        for (int i = 0; i < 400; i++)
        {
            // Only X is overwritten, so falling and climbing stay with the simulation.
            walker.Velocity = walker.Velocity with { X = speed };
            Step(1);
        }
        // On the ground the middle is at 0.9; on top of a crate it would be at 1.4.
        Assert.InRange(walker.Position.Y, 0.85f, 1.1f);
    }

    [Fact]
    public void A_crowd_in_one_place_changes_nothing_in_another()
    {
        // The ends are compared exactly, not nearly: the crowd presses together some 40 m away and
        // must not change even the last digit.
        Assert.Equal(PressCrate(0), PressCrate(100));

        Vector3 PressCrate(int crowded)
        {
            AddFloor();
            AddBox(new Vector3(3, 1, 0), new Vector3(1, 2, 8), "wall");
            AddBox(new Vector3(2, 0.25f, 0), new Vector3(0.5f), "crate").GameObject.AddComponent<Rigidbody>()!.Mass = 3;
            Rigidbody walker = AddWalker(default);
            Rigidbody[] crowd = [.. Enumerable.Range(0, crowded).Select(i => AddWalker(new Vector3(i % 10 - 45, 0, i / 10 - 5)))];
            for (int i = 0; i < 200; i++)
            {
                walker.Velocity = walker.Velocity with { X = 3 };
                foreach (Rigidbody one in crowd)
                    one.Velocity = Vector3.Normalize(new Vector3(-40.5f, 0.9f, 0) - one.Position) * 4;
                Step(1);
            }
            Vector3 end = walker.Position;
            Clear();
            return end;
        }
    }

    private Rigidbody AddWalker(Vector3 place)
    {
        var pill = Add("walker", place + new Vector3(0, 0.9f, 0)).AddComponent<CapsuleCollider>()!;
        (pill.Radius, pill.Height) = (0.4f, 1.8f);
        var walker = pill.GameObject.AddComponent<Rigidbody>()!;
        (walker.FreezeRotation, walker.Mass) = (true, 70);
        return walker;
    }

    /// <summary>Nothing bounces, also not off something light that the ground holds.</summary>
    [Theory]
    [InlineData(1, 1)]
    [InlineData(20, 1)]
    [InlineData(20, 3)]
    [InlineData(100, 1)]
    public void What_falls_on_lighter_things_stays_there(float mass, int count)
    {
        AddFloor();
        for (int i = 0; i < count; i++)
            AddBox(new Vector3(0, i + 0.5f, 0), Vector3.One).GameObject.AddComponent<Rigidbody>();
        Step(50);
        for (int i = 0; i < 10; i++)
        {
            var load = AddBox(new Vector3(0, count + 1 + i * 0.2f, 0), Vector3.One).GameObject.AddComponent<Rigidbody>()!;
            load.Mass = mass;
            float lowest = float.MaxValue, rise = 0;
            for (int step = 0; step < 80; step++)
            {
                Step(1);
                lowest = MathF.Min(lowest, load.Position.Y);
                // A load that sinks in and comes out again does not count as bouncing: rising from
                // 1.47 to 1.52 on one box counts as 0.02, measured from the resting height of 1.5.
                rise = MathF.Max(rise, load.Position.Y - MathF.Max(lowest, count + 0.5f));
            }
            Assert.True(rise < 0.05f, $"From {0.5f + i * 0.2f} m it rises by {rise} m again.");
            EngineObject.DestroyImmediate(load.GameObject);
            // The pile needs time to settle before the next load.
            Step(50);
        }
    }

    /// <summary>It would fall into the ground in its first step, and be held by more than its weight while it comes out again.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_begins_to_slide_closely_above_the_ground_slides_as_far_as_friction_says(bool isPutThere)
    {
        AddFloor();
        // The gap is half a millimetre, while gravity in one step of 0.05 s would move it by
        // 0.0245.
        var start = new Vector3(0, 0.1255f, 0);
        Rigidbody body = AddBox(isPutThere ? new Vector3(9) : start, new Vector3(0.5f, 0.25f, 0.5f)).GameObject.AddComponent<Rigidbody>()!;
        if (isPutThere)
        {
            Step(1);
            body.Transform.Position = start;
        }
        // This also replaces the falling speed from the step that it made elsewhere.
        body.Velocity = new Vector3(2, 0, 0);
        for (int i = 0; i < 40; i++)
            Scene.Simulate(0.05f);
        AssertNear(2 * 2 / (2 * 0.6f * 9.81f), body.Position.X, 0.01f);
    }

    [Fact]
    public void Measures_beyond_all_reason_are_refused_and_stop_nobody()
    {
        BoxCollider wall = AddBox(Vector3.Zero, Vector3.One);
        Assert.Throws<ArgumentOutOfRangeException>(() => wall.Size = new Vector3(1e19f, -1, -2.93f));
        // A refused size must leave the old one in place.
        Assert.Equal(Vector3.One, wall.Size);

        // The scale takes the same values without an exception. The pill starts at the middle of
        // that collider, and after 50 steps it must have the speed of one second of free fall.
        wall.Transform.LocalScale = new Vector3(1e19f, -1, -2.93f);
        var pill = Add("pill", Vector3.Zero).AddComponent<CapsuleCollider>()!.GameObject.AddComponent<Rigidbody>()!;
        Step(50);
        AssertNear(-9.81f, pill.Velocity.Y, 0.1f);
    }
}
