/*
 * Checks how a particle system emits, moves, ages, stops, waits unseen and is drawn, mostly
 * against numbers worked out by hand. The base class makes a system with a fixed seed and no
 * shape; a test changes its modules, steps time with Frames.Run or MainLoop.RunFrame, then
 * compares counts and places. Where sight matters, SceneCulling.Cull has to run before each frame.
 */
using System.Numerics;
using System.Reflection;
using Engine;
using Engine.Rendering;
using Tests.RenderPipeline;
using Xunit;

namespace Tests.Particles;

/// <summary>
/// Many expected numbers rest on defaults: 10 births a second with the first at 0.1 s, a speed of 5
/// along z, a life of 5 s, and playing without a call. Changing one of these changes the results
/// here.
/// </summary>
public sealed class PlaybackTests : ParticleTest
{
    [Theory]
    [InlineData(20)]
    [InlineData(200)]
    public void The_rate_holds_at_any_frame_rate_and_a_stop_lets_all_die(int perSecond)
    {
        Main.GravityModifier = 1;
        Frames.Run(1.05f, perSecond);
        // Births fall at 0.1, 0.2 and so on to 1.0 s. The end at 1.05 s lies between two of them,
        // so rounding can't move one across.
        Assert.Equal(10, System.ParticleCount);
        for (int i = 0; i < 10; i++)
        {
            // The oldest, born at 0.1 s, is 0.95 s old. The exact fall for that age is expected,
            // so no error may grow with the frame length.
            float age = 0.95f - i * 0.1f;
            AssertNear(new Vector3(0, -9.81f * age * age / 2, 5 * age), Places[i]);
        }

        System.Stop();
        Frames.Run(4.5f, perSecond);
        // At 5.55 s those born up to 0.5 s have outlived their 5 s, which leaves 5. A stopped
        // system still counts as playing until its last particle is gone.
        Assert.Equal((5, true, false, true), (System.ParticleCount, System.IsPlaying, System.IsEmitting, System.IsAlive()));
        Frames.Run(0.5f, perSecond);
        Assert.Equal((0, true, false), (System.ParticleCount, System.IsStopped, System.IsAlive()));
    }

    [Fact]
    public void The_same_seed_gives_the_same_particles()
    {
        System.Shape.Enabled = true;
        Main.StartSpeed = new ParticleCurve(1, 9);
        Vector3[] Play(int perSecond)
        {
            System.Stop(behaviour: ParticleStopBehaviour.StopAndClear);
            System.Play();
            Frames.Run(1.05f, perSecond);
            return Places;
        }

        Vector3[] first = Play(20);
        // Equal steps must repeat exactly; other step lengths round differently, so the next line
        // allows a tolerance.
        Assert.Equal(first, Play(20));
        Assert.All(first.Zip(Play(200)), static pair => AssertNear(pair.First, pair.Second));
        System.UseAutoRandomSeed = true;
        Assert.NotEqual(Play(20), Play(20));
    }

    /// <summary>
    /// Rounds start at 0, 1 and 2 s and the run ends at 2.5 s. Three cycles from 0.1 s come at 0.1,
    /// 0.35 and 0.6 s, and the last round has time for two. A cycle count of 0 repeats until the
    /// round ends, which adds 0.85 s.
    /// </summary>
    [Theory]
    [InlineData(0f, 1, 1f, 3 * 4)] // the start of three rounds
    [InlineData(0.1f, 3, 1f, (3 + 3 + 2) * 4)]
    [InlineData(0.1f, 0, 1f, (4 + 4 + 2) * 4)]
    [InlineData(1.5f, 1, 1f, 0)] // beyond the round
    [InlineData(0f, 0, 0f, 0)]
    public void Bursts_come_in_cycles_in_each_round(float time, int cycles, float probability, int expected)
    {
        Main.Duration = 1;
        System.Emission = new() { RateOverTime = 0, Bursts = [new() { Time = time, Count = 4, CycleCount = cycles, RepeatInterval = 0.25f, Probability = probability }] };
        // Even a frame of 0.25 s, as long as the repeat interval, may neither skip nor double a
        // burst.
        foreach (int perSecond in (int[])[4, 20, 200])
        {
            System.Stop(behaviour: ParticleStopBehaviour.StopAndClear);
            System.Play();
            Frames.Run(2.5f, perSecond);
            Assert.Equal(expected, System.ParticleCount);
        }
    }

    /// <summary>
    /// Births in 2.06 s at 10 a second, in rounds of 1.01 s. The delay leaves 1.56 s, so 15;
    /// prewarming adds a round, 3.07 s in all, and overrides the delay of 9 s; double speed makes
    /// 4.12 s, so 41. The late start leaves 0.35 s, room for 3. The rising rate averages 5 a
    /// second, so two rounds give 10.
    /// </summary>
    public static TheoryData<string, int> Clocks => new()
    {
        { "delay", 15 }, { "once", 10 }, { "prewarm", 30 }, { "speed", 41 }, { "halted", 0 }, { "unscaled", 20 }, { "limit", 7 },
        { "late start", 3 }, { "rising rate", 10 }, { "off", 0 },
    };

    [Theory]
    [MemberData(nameof(Clocks))]
    public void Settings_decide_how_many_are_born(string setting, int expected)
    {
        Main.Duration = 1.01f;
        Action change = setting switch
        {
            "delay" => () => Main.StartDelay = 0.5f,
            "once" => () => Main.Loop = false,
            "prewarm" => () => (Main.Prewarm, Main.StartDelay) = (true, 9),
            "speed" => () => Main.SimulationSpeed = 2,
            "halted" => () => Time.TimeScale = 0,
            "unscaled" => () => (Time.TimeScale, Main.UseUnscaledTime) = (0, true),
            "limit" => () => Main.MaxParticles = 7,
            "late start" => () => (Main.Loop, System.Time) = (false, 0.66f),
            "rising rate" => () => System.Emission.RateOverTime = new ParticleCurve(10, Engine.AnimationCurve.Linear(0, 0, 1, 1)),
            _ => () => System.Emission.Enabled = false,
        };
        change();
        Frames.Run(2.06f);
        // The time scale is static, so it is put back before the assertion, which could otherwise
        // throw and leave later tests halted.
        Time.TimeScale = 1;
        Assert.Equal(expected, System.ParticleCount);
    }

    [Theory]
    [InlineData(0.7f)]
    [InlineData(1f)]
    [InlineData(5f)]
    [InlineData(100f)]
    public void A_prewarmed_system_begins_with_one_burst(float duration)
    {
        (Main.Prewarm, Main.Duration, Main.StartLifetime) = (true, duration, 0.5f);
        // The prewarmed round bursts at its start, and those 10 die after 0.5 s, before even the
        // shortest round ends. Only the burst of the new round remains; 20 would mean a double
        // burst at the seam.
        EmitOnly(10);
        Frames.Run(0.1f);
        Assert.Equal((10, 0.1f), (System.ParticleCount, MathF.Round(System.Time, 3)));
    }

    [Fact]
    public void A_long_prewarm_ends_with_as_many_short_lived_particles_as_a_running_system_has()
    {
        System.Main = new() { Prewarm = true, Duration = 50, StartLifetime = 0.2f, MaxParticles = 300 };
        System.Emission.RateOverTime = 1000;
        Frames.Run(0.02f);
        // 1000 births a second times a life of 0.2 s makes 200. The prewarmed 50 s bring 50000
        // births against a limit of 300, so the dead must free their places on the way.
        Assert.InRange(System.ParticleCount, 199, 201);
    }

    [Fact]
    public void Births_by_distance_lie_evenly_along_the_way()
    {
        (Main.SimulationSpace, Main.StartSpeed) = (ParticleSimulationSpace.World, 0);
        System.Emission = new() { RateOverTime = 0, RateOverDistance = 2 };
        System.Transform.Position = new Vector3(100, 0, 0); // put in place after its start
        // The first frame fixes where the way begins; the jump to 100 must not count as 200
        // births.
        MainLoop.RunFrame(0.3f);
        System.Transform.Position = new Vector3(102.2f, 0, 0);
        MainLoop.RunFrame(0.3f);
        Assert.Equal([100.5f, 101, 101.5f, 102], Places.Select(static place => MathF.Round(place.X, 2)));
    }

    [Theory]
    [InlineData(ParticleSimulationSpace.Local, 10, 0)]
    [InlineData(ParticleSimulationSpace.World, 0, 0)]
    [InlineData(ParticleSimulationSpace.Custom, 0, 3)]
    public void Particles_move_with_their_space_and_stay_when_it_goes(ParticleSimulationSpace space, float x, float y)
    {
        Transform custom = new GameObject("space").Transform;
        custom.SetPose(Vector3.One, Rotation.FromEuler(new Vector3(20, 70, 0)));
        (Main.SimulationSpace, Main.CustomSimulationSpace, Main.StartSpeed) = (space, custom, 1);
        EmitOnly(1);
        Frames.Run(1);
        System.Transform.Position = new Vector3(10, 0, 0);
        custom.Position += new Vector3(0, 3, 0);
        Frames.Run(1);
        // Two seconds at speed 1 give z = 2. Moving the emitter by 10 shifts only a local
        // particle, moving the custom space by 3 only a custom one.
        AssertNear(new Vector3(x, y, 2), Places[0]);
        // With its space gone, the particle keeps its last place in the world and flies on to z =
        // 3.
        EngineObject.DestroyImmediate(custom.GameObject);
        Frames.Run(1);
        AssertNear(new Vector3(x, y, 3), Places[0]);
    }

    /// <summary>
    /// The parent's scale is 3 and the system's own 2. Hierarchy multiplies them to 6, Local takes
    /// just the 2, and Shape puts 6 on the shape but leaves the particles at 1.
    /// </summary>
    [Theory]
    [InlineData(ParticleScalingMode.Hierarchy, 6, 6)]
    [InlineData(ParticleScalingMode.Local, 2, 2)]
    [InlineData(ParticleScalingMode.Shape, 6, 1)]
    public void Scale_acts_by_the_mode(ParticleScalingMode mode, float onShape, float onParticles)
    {
        System.Transform.SetParent(new GameObject("parent").Transform);
        (System.Transform.Parent!.LocalScale, System.Transform.LocalScale) = (new Vector3(3), new Vector3(2));
        (Main.ScalingMode, Main.StartSpeed) = (mode, 1);
        System.Shape = new() { Radius = 0, Angle = 0, Position = Vector3.UnitX };
        EmitOnly(1);
        Frames.Run(1);
        Bounds drawn = Bounds.Of(DrawnFromTheFront().Vertices);
        AssertNear(new Vector3(onShape, 0, onParticles), drawn.Center);
        AssertNear(new Vector3(onParticles, onParticles, 0), drawn.Size);
    }

    [Fact]
    public void Size_rotation_and_colour_come_from_birth_and_age()
    {
        System.Main = new() { StartSpeed = 0, StartLifetime = 2, StartSize3D = true, StartSizeX = 4, StartSizeY = 2, StartRotation = 90, StartColor = new Color(1, 0.2f, 0) };
        // At 1 s of 2 the size factor is 0.5, so the quad of 4 by 2 is 2 by 1 and its corner (1,
        // 0.5) turns to (0.5, -1). The alpha is 0.4, which is 102 of 255.
        System.OverLifetime = new() { Size = Engine.AnimationCurve.Linear(0, 1, 1, 0), Color = new() { AlphaKeys = [new(0.8f, 0), new(0, 1)] } };
        EmitOnly(1);
        Frames.Run(1);
        Mesh mesh = DrawnFromTheFront();
        AssertNear(new Vector3(0.5f, -1, 0), mesh.Vertices[2]); // the upper right corner, turned clockwise
        Assert.Equal(new Color32(255, 51, 0, 102), mesh.Colors[0]);

        System.Shape = new() { ShapeType = ParticleShapeType.Edge, Radius = 0, AlignToDirection = true };
        System.Clear();
        // Back at the start of the round the burst comes due again; otherwise the cleared system
        // would stay empty.
        System.Time = 0;
        Frames.Run(1);
        AssertNear(new Vector3(1, 0, 2), Bounds.Of(DrawnFromTheFront().Vertices).Size); // it lies flat, since it heads up
    }

    /// <summary>
    /// Of 30 births by 3.05 s the newest 15 stay, the oldest born at 1.6 s and so 1.45 s old.
    /// Paused, its age stands at 1. Looped, it returns from 0.6 to 0.2: 1.45 - 0.2 is 1.25, three
    /// turns of 0.4 and 0.05 more, so 0.25.
    /// </summary>
    [Theory]
    [InlineData(ParticleRingBufferMode.PauseUntilReplaced, 1)]
    [InlineData(ParticleRingBufferMode.LoopUntilReplaced, 0.25f)]
    public void A_ring_buffer_keeps_the_newest_beyond_their_life(ParticleRingBufferMode mode, float oldestAge)
    {
        System.Main = new() { RingBufferMode = mode, RingBufferLoopRange = new Vector2(0.2f, 0.6f), MaxParticles = 15, StartLifetime = 1 };
        Frames.Run(3.05f, 20);
        Assert.Equal(15, System.ParticleCount);
        Assert.Equal(oldestAge, Particles[0].Age, 1e-3);
        // Only the age is held: the particle has flown on for the full 1.45 s.
        Assert.Equal(5 * 1.45f, Places[0].Z, 1e-3);
        System.Stop();
        Frames.Run(1.1f);
        Assert.True(System.IsStopped);
    }

    [Fact]
    public void Playback_reaches_the_systems_below_when_asked()
    {
        var between = new GameObject("between");
        between.Transform.SetParent(System.Transform);
        ParticleSystem child = NewSystem(between.Transform);
        Frames.Run(0.55f, 20);
        System.Pause();
        Frames.Run(1);
        Assert.Equal((true, 5, 0.55f), (child.IsPaused, child.ParticleCount, MathF.Round(child.TotalTime, 3)));

        System.Play(withChildren: false);
        Frames.Run(0.5f);
        Assert.Equal((10, 5), (System.ParticleCount, child.ParticleCount));
        System.Clear(withChildren: false);
        Assert.Equal((0, true, 5), (System.ParticleCount, System.IsEmitting, child.ParticleCount));
        System.Stop(withChildren: false);
        Assert.Equal((false, true), (System.IsAlive(withChildren: false), System.IsAlive()));

        between.SetActive(false);
        // Play passes over the child while its object is off; switching the object on starts it.
        System.Play();
        Assert.Equal((true, 0), (child.IsStopped, child.ParticleCount));
        between.SetActive(true);
        Assert.True(child.IsEmitting);
    }

    [Theory]
    [InlineData(ParticleStopAction.Disable)]
    [InlineData(ParticleStopAction.Destroy)]
    public void The_stop_action_waits_for_the_children_and_spares_a_restart(ParticleStopAction action)
    {
        GameObject holder = System.GameObject;
        System.Main = new() { StopAction = action, Loop = false, Duration = 0.5f, StartLifetime = 0.1f };
        // The parent is done at about 0.6 s, but the child's last birth at 0.5 s lives until 1.5
        // s. So the action must still wait at 1.4 s and have happened by 1.6 s.
        NewSystem(System.Transform).Main = new() { Loop = false, Duration = 0.55f, StartLifetime = 1 };
        // This leaves the system stopped and empty for a moment; the Play that follows at once
        // must keep the stop action from striking.
        System.Stop(behaviour: ParticleStopBehaviour.StopAndClear);
        System.Play();
        Frames.Run(1.4f);
        Assert.True(System.IsStopped && holder.ActiveSelf);
        Frames.Run(0.2f);
        Assert.True(action == ParticleStopAction.Destroy ? holder == null : holder != null && !holder.ActiveSelf);
    }

    [Theory]
    [InlineData(ParticleCullingMode.AlwaysSimulate, 20, 30)]
    [InlineData(ParticleCullingMode.Pause, 0, 10)]
    [InlineData(ParticleCullingMode.PauseAndCatchUp, 0, 30)]
    public void Out_of_sight_it_does_what_its_culling_mode_says(ParticleCullingMode mode, int unseen, int seen)
    {
        Main.CullingMode = mode;
        Camera camera = new GameObject("camera").AddComponent<Camera>()!;
        // Culling goes first, as it settles whether the system counts as seen in the frame. 40
        // frames of 0.0505 s make 2.02 s, or 20 births, and 20 more reach 3.03 s, or 30. Pause
        // loses the unseen time, while PauseAndCatchUp makes it good.
        void Watch(float z, int frames)
        {
            camera.Transform.Position = new Vector3(0, 0, z);
            for (int i = 0; i < frames; i++)
            {
                CullingParameters.TryGet(camera, out CullingParameters parameters);
                SceneCulling.Cull(parameters);
                MainLoop.RunFrame(0.0505f);
            }
        }

        Watch(100, 40);
        Assert.Equal(unseen, System.ParticleCount);
        Watch(10, 20); // the emitter lies behind the camera, but its particles get before it
        Assert.Equal(seen, System.ParticleCount);
    }

    [Fact]
    public void One_that_waits_to_be_seen_reaches_as_far_as_the_shape_that_it_gets_meanwhile()
    {
        Main.CullingMode = ParticleCullingMode.Pause;
        System.Shape.Enabled = true;
        Frames.Run(0.1f);
        Assert.InRange(System.Simulation.Emitter.Reach(stretch: 0), 0, 400);

        (System.Shape.ShapeType, System.Shape.Position) = (ParticleShapeType.Mesh, new Vector3(500, 0, 0));
        // The same shape module was changed in place and no frame has run since, so a reach
        // remembered from the first call would be out of date.
        Assert.InRange(System.Simulation.Emitter.Reach(stretch: 0), 500, 900);
    }

    /// <summary>The emitter stays below the picture; 10 m of a particle stick out of its way.</summary>
    [Theory]
    [InlineData("tall")]
    [InlineData("growing")]
    [InlineData("drawn out")]
    public void One_whose_particles_would_reach_into_the_picture_does_not_wait(string kind)
    {
        // The camera shows heights from -1 to 1 and the emitter sits at -9, so a particle must
        // stick out by more than 8 to be seen. Half of a size of 20, at birth or after growing, is
        // 10.
        System.Main = new() { CullingMode = ParticleCullingMode.Pause, StartSpeed = kind == "drawn out" ? 1 : 0, StartLifetime = 1, StartSize3D = kind == "tall", StartSizeY = 20 };
        if (kind == "growing")
            System.OverLifetime.Size = Engine.AnimationCurve.Linear(0, 1, 1, 20);
        System.GetComponent<ParticleSystemRenderer>()!.Stretch = kind == "drawn out" ? 10 : 0;
        System.Transform.SetPose(new Vector3(0, -9, 20), Rotation.FromEuler(new Vector3(90, 0, 0)));
        Camera camera = new GameObject("camera").AddComponent<Camera>()!;
        (camera.Orthographic, camera.OrthographicSize) = (true, 1);
        for (int i = 0; i < 4; i++)
        {
            CullingParameters.TryGet(camera, out CullingParameters parameters);
            SceneCulling.Cull(parameters);
            MainLoop.RunFrame(0.0505f);
        }
        // Four frames make 0.202 s, so 2 births; a system that waited would have none.
        Assert.Equal(2, System.ParticleCount);
    }

    [Theory]
    [InlineData(20)]
    [InlineData(200)]
    public void An_emitter_that_turns_sends_each_particle_where_it_looks_at_that_moment(int perSecond)
    {
        (Main.SimulationSpace, Main.StartSpeed) = (ParticleSimulationSpace.World, 1);
        System.Shape = new() { Radius = 0, Angle = 0, Position = new Vector3(0, 0, 2) };
        // The first of perSecond + 1 frames has no turn, so the turn lags one frame behind the
        // clock. At 20 a second the particle born at 0.1 s is sent at 0.05 of the turn, 18
        // degrees, and flies 0.95 beyond the offset of 2.
        for (int frame = 0; frame <= perSecond; frame++)
        {
            System.Transform.Rotation = Rotation.FromEuler(new Vector3(0, 360f * frame / perSecond, 0));
            MainLoop.RunFrame(1f / perSecond);
        }
        Assert.Equal(10, System.ParticleCount);
        for (int i = 0; i < 10; i++)
        {
            float born = (i + 1) * 0.1f - 1f / perSecond; // the first frame takes the first place
            Vector3 way = Vector3.Transform(Vector3.UnitZ, Rotation.FromEuler(new Vector3(0, 360 * born, 0)));
            AssertNear(way * (2 + 1 - born), Places[i], 0.01f);
        }
    }

    /// <summary>The surface is a point 2 m in front of its object, which carries the emitter or stands still beside it.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_emitter_that_turns_takes_along_only_the_surface_that_turns_with_it(bool isCarried)
    {
        MeshRenderer surface = new GameObject("surface").AddComponent<MeshRenderer>()!;
        Mesh point = surface.GameObject.AddComponent<MeshFilter>()!.SharedMesh = new Mesh();
        point.SetVertices([new Vector3(0, 0, 2), new Vector3(0, 0, 2), new Vector3(0, 0, 2)]);
        point.SetIndices([0, 1, 2]);
        System.Transform.SetParent(isCarried ? surface.Transform : null);
        (Main.SimulationSpace, Main.StartSpeed) = (ParticleSimulationSpace.World, 0);
        System.Shape = new() { ShapeType = ParticleShapeType.MeshRenderer, MeshRenderer = surface, MeshShapeType = ParticleMeshShapeType.Vertex };
        for (int frame = 0; frame <= 4; frame++)
        {
            (isCarried ? surface.Transform : System.Transform).Rotation = Rotation.FromEuler(new Vector3(0, 90 * frame, 0));
            MainLoop.RunFrame(0.25f);
        }
        // The births at 0.1 and 0.2 s fall into the first frame, before any turn, and are left
        // out. The one at 0.3 s comes 0.05 s into the second frame, which is 18 of its 90 degrees.
        for (int i = 2; i < 12; i++)
        {
            float turned = isCarried ? 360 * ((i + 1) * 0.1f - 0.25f) : 0;
            AssertNear(Vector3.Transform(new Vector3(0, 0, 2), Rotation.FromEuler(new Vector3(0, turned, 0))), Places[i], 0.01f);
        }
    }

    [Fact]
    public void A_copy_has_settings_of_its_own_and_leads_to_its_own_planes()
    {
        Transform plane = new GameObject("plane").Transform;
        plane.SetParent(System.Transform);
        System.Collision.Planes.Add(plane);
        System.OverLifetime.Size = Engine.AnimationCurve.Linear(0, 3, 1, 3);
        EmitOnly(3);
        ParticleSystem copy = EngineObject.Instantiate(System);
        // Changed after the copying, so 3 in the copy and 9 here show that the two share no
        // emission module.
        System.Emission.SetBurst(0, new() { Count = 9 });
        Frames.Run(0.1f);
        Assert.Equal((3, 9, 7u, 3f), (copy.ParticleCount, System.ParticleCount, copy.RandomSeed, copy.OverLifetime.At(0.5f).Size));
        // The plane is a child of the copied system, so the copy's list must lead to the copy's
        // own child.
        Assert.Same(copy.Transform.GetChild(0), copy.Collision.GetPlane(0));
    }

    /// <summary>The log stays free of errors, which the base class checks.</summary>
    [Fact]
    public void No_setting_makes_a_frame_fail()
    {
        using var pipeline = new PipelineHarness(16, 16);
        pipeline.Make<Camera>().Transform.Position = new Vector3(0, 0, -10);
        var random = new Random(1);
        float[] numbers = [0, -1, 0.3f, 2, 1e-30f, 1e30f, float.NaN, float.PositiveInfinity, float.NegativeInfinity];
        float Number() => numbers[random.Next(numbers.Length)];
        ParticleCurve Curve() => new(Number(), Number()) { Mode = (ParticleCurveMode)random.Next(5), CurveMax = random.Next(2) == 0 ? null : new() };
        // Enums get a number from 0 to 12, whether or not it names a value. Otherwise a boxed
        // default of the value type picks the branch; a reference type comes in as a plain object
        // and ends as null, like an unset mesh.
        object? Any(Type type) => type.IsEnum ? Enum.ToObject(type, random.Next(13)) : Activator.CreateInstance(type.IsValueType ? type : typeof(object)) switch
        {
            float => Number(),
            int => random.Next(-2, 60),
            bool => random.Next(2) == 0,
            Vector2 => new Vector2(Number(), Number()),
            Vector3 => new Vector3(Number(), Number(), Number()),
            ParticleCurve => Curve(),
            ParticleColor => new ParticleColor { Mode = (ParticleColorMode)random.Next(6) },
            _ => null,
        };

        Transform plane = new GameObject("plane", typeof(BoxCollider)).Transform;
        for (int round = 0; round < 400; round++)
        {
            System.Main = new() { MaxParticles = 50 };
            System.Emission = new() { RateOverTime = 200, Bursts = [new() { Time = Number(), Count = Curve(), CycleCount = random.Next(-1, 3), RepeatInterval = Number() }] };
            System.Shape = new() { ShapeType = (ParticleShapeType)random.Next(12), Mesh = PrimitiveMeshes.Get(PrimitiveKind.Cube) };
            System.Collision = new() { Enabled = true, Planes = [null, plane] };
            foreach (object module in (object[])[Main, System.Emission, System.Shape, System.Collision])
            {
                // About one field in six is changed, so a round mixes odd and usual values.
                // StopAction is left out, as it could disable or destroy the system that later
                // rounds need.
                foreach (FieldInfo field in SerializedFields.Of(module.GetType()).Where(field => field.IsPublic && field.Name != "StopAction" && random.Next(6) == 0))
                    field.SetValue(module, Any(field.FieldType));
            }
            System.Transform.LocalScale = new Vector3(round % 9 == 0 ? 0 : 1);
            System.Play();
            MainLoop.RunFrame(0.05f);
            RenderPipelineHost.RenderFrame();
            Assert.All(Particles, static particle => Assert.True(float.IsFinite(particle.Position.Length())));
            // After the other two rounds of three the particles live on, so they also meet
            // settings that they weren't born with.
            if (round % 3 == 0)
                System.Stop(behaviour: ParticleStopBehaviour.StopAndClear);
        }
    }

    [Theory]
    [InlineData(1, 0, 1000)]
    [InlineData(100, 0, 256)]
    [InlineData(100, 500, 1000)] // beside the picture they hide nothing
    public void Particles_behind_hundreds_that_fill_the_picture_are_not_drawn(float size, float aside, int drawn)
    {
        EmitOnly(1000);
        (Main.StartSize, System.Transform.Position) = (size, new Vector3(aside, 0, 1));
        Frames.Run(0.1f);
        // A particle has four corners. At size 100 in front of the camera only 256 of the 1000 are
        // drawn, which makes 1024 vertices.
        Assert.Equal(4 * drawn, DrawnFromTheFront().VertexCount);
    }

    private Mesh DrawnFromTheFront() => Frames.DrawnFromTheFront(System.GetComponent<EffectRenderer>()!);
}
