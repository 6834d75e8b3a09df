/*
 * Sends the calls that a script makes on particle systems, lines, trails, curves and gradients as
 * messages, and checks the engine's answers byte by byte where it matters. Call.To names the
 * method, With appends the arguments in their order, and Send gives a reader for the answer.
 * Objects go in as int handles and come back as Twin values, which HandleOf turns into handles
 * again. Wrong calls do not throw here but log errors; TakeErrors hands these over and empties the
 * list, so each count covers the calls since the last one.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Engine;
using Game.Client;
using Tests.Harness;
using Tulk;
using Xunit;
using static Tulk.MethodSigCS;

namespace Tests.Particles;

public sealed class EffectCallTests : ParticleTest
{
    /// <summary>
    /// Every pair of a setter and a getter, by the kind of its value: b bool, e byte, i int, f float, 2 3 4 so many floats,
    /// c min-max curve, g min-max gradient, C curve, G gradient.
    /// </summary>
    private static readonly (string Prefix, string Pairs)[] Settings =
    [
        ("ParticleSystem_", "f:Time i:RandomSeed b:UseAutoRandomSeed"),
        ("ParticleSystem_MainModule_", """
            3:EmitterVelocity f:Duration,FlipRotation,SimulationSpeed b:Loop,Prewarm,StartSize3D,StartRotation3D,UseUnscaledTime,PlayOnAwake
            c:StartDelay,StartLifetime,StartSpeed,StartSize,StartSizeX,StartSizeY,StartSizeZ,StartRotation,StartRotationX,StartRotationY
            c:StartRotationZ,GravityModifier g:StartColor i:MaxParticles 2:RingBufferLoopRange
            e:GravitySource,SimulationSpace,ScalingMode,EmitterVelocityMode,StopAction,RingBufferMode,CullingMode
            """),
        ("ParticleSystem_EmissionModule_", "b:Enabled c:RateOverTime,RateOverDistance i:BurstCount"),
        ("ParticleSystem_ShapeModule_", """
            b:Enabled,AlignToDirection,UseMeshMaterialIndex,UseMeshColors,TextureColorAffectsParticles,TextureAlphaAffectsParticles
            b:TextureBilinearFiltering e:ShapeType,RadiusMode,MeshShapeType,MeshSpawnMode,ArcMode,TextureClipChannel
            f:RandomDirectionAmount,SphericalDirectionAmount,RandomPositionAmount,Radius,RadiusSpread,RadiusThickness,Angle,Length
            f:NormalOffset,MeshSpawnSpread,Arc,ArcSpread,DonutRadius,TextureClipThreshold c:RadiusSpeed,MeshSpawnSpeed,ArcSpeed
            3:BoxThickness,Position,Rotation,Scale i:MeshMaterialIndex,TextureUVChannel
            """),
        ("ParticleSystem_CollisionModule_", """
            b:Enabled,EnableDynamicColliders,SendCollisionMessages,MultiplyColliderForceByCollisionAngle,MultiplyColliderForceByParticleSpeed
            b:MultiplyColliderForceByParticleSize e:Type,Mode,Quality c:Dampen,Bounce,LifetimeLoss i:CollidesWith,MaxCollisionShapes
            f:MinKillSpeed,MaxKillSpeed,VoxelSize,RadiusScale,ColliderForce
            """),
        ("LineRenderer_", "b:UseWorldSpace,Loop i:PositionCount " + OfStrips),
        ("TrailRenderer_", "b:AutoDestruct,Emitting f:Time,MinVertexDistance " + OfStrips),
    ];

    /// <summary>
    /// Shared by lines and trails. It has to be a constant: static fields are set in the order of
    /// the text, so as a field it would still be null while Settings above is built.
    /// </summary>
    private const string OfStrips = """
        f:StartWidth,EndWidth,WidthMultiplier,ShadowBias i:NumCornerVertices,NumCapVertices 4:StartColor,EndColor 2:TextureScale
        b:GenerateLightingData e:Alignment,TextureMode C:WidthCurve G:ColorGradient
        """;

    /// <summary>
    /// The first key has two different tangents, so that mixing them up would show. The slopes
    /// between the values are 6 and 10.
    /// </summary>
    private static readonly Keyframe[] Keys = [new(0, 1, 2, 3), new(0.5f, 4), new(1, 9)];
    private static readonly GradientColorKey[] ColorKeys = [new(new Color(1, 0, 0), 0.25f), new(new Color(0, 1, 0), 1)];
    /// <summary>
    /// An alpha of 0.5 at time 0; as the only key it holds for the whole gradient.
    /// </summary>
    private static readonly GradientAlphaKey[] AlphaKeys = [new(0.5f, 0)];
    private readonly int _system;

    /// <summary>
    /// The handle is looked up once per test case, as each case gets its own instance and system.
    /// </summary>
    public EffectCallTests() => _system = HandleOf(System);

    /// <summary>
    /// Each group between blanks or line ends becomes one test case:
    /// "c:RateOverTime,RateOverDistance" gives the kind 'c' and the names after the colon, still
    /// joined by commas.
    /// </summary>
    public static TheoryData<string, char, string> Pairs =>
    [
        .. from module in Settings
           from run in module.Pairs.Split((char[])[' ', '\n'], StringSplitOptions.RemoveEmptyEntries)
           select (module.Prefix, run[0], run[2..]),
    ];

    [Theory]
    [MemberData(nameof(Pairs))]
    public void What_a_setter_takes_its_getter_gives_back(string prefix, char kind, string names)
    {
        int handle = prefix[0] switch
        {
            'L' => HandleOf(new GameObject("line").AddComponent<LineRenderer>()!),
            'T' => HandleOf(new GameObject("trail").AddComponent<TrailRenderer>()!),
            _ => _system,
        };
        // A living object of the wrong type, used below to see what a getter answers when it finds
        // no fitting target.
        int other = HandleOf(System.GetComponent<ParticleSystemRenderer>()!);
        foreach (string name in names.Split(','))
        {
            // The ids are built from the names, so a misspelt or removed pair fails here with an
            // exception.
            MethodSigCS set = Enum.Parse<MethodSigCS>($"{prefix}Set{name}"), get = Enum.Parse<MethodSigCS>($"{prefix}Get{name}");
            // Each branch checks the pair and returns the size of the getter's answer in bytes,
            // which is needed for the comparison below. Simple values are mostly sent as two
            // different ones, so that a setter without effect cannot pass by luck.
            int size = kind switch
            {
                'b' => RoundTrip(set, get, handle, true, false),
                'e' => RoundTrip<byte>(set, get, handle, 1, 2),
                'i' => RoundTrip(set, get, handle, 3, 17),
                'f' => RoundTrip(set, get, handle, 0.25f, 2.5f),
                '2' => RoundTrip(set, get, handle, new Vector2(1, 2)),
                '3' => RoundTrip(set, get, handle, new Vector3(1, 2, 3)),
                '4' => RoundTrip(set, get, handle, new Color(0.1f, 0.2f, 0.3f, 0.4f)),
                'c' => RoundTripCurves(set, get),
                'g' => RoundTripGradients(set, get),
                'C' => RoundTripCopy(set, get, handle, NewCurve(), twin => Assert.Equal(Keys, KeysOf(twin))),
                _ => RoundTripCopy(set, get, handle, NewGradient(), AssertGradient),
            };
            // Without a target, colours and the shape's scale are answered with ones, 16 and 12
            // bytes long, and the rest with zeros.
            bool isOne = kind == '4' || get == ParticleSystem_ShapeModule_GetScale;
            byte[] missing = isOne ? MemoryMarshal.AsBytes<float>([1, 1, 1, 1])[..size].ToArray() : new byte[size];
            // Reads the answer to its end, so a wrong length fails as well as a wrong value. A
            // script that expects a fixed number of bytes gets them even on a miss.
            Assert.Equal(missing, Call.To(get).With(other).Send().ReadRest().ToArray());
        }
    }

    [Theory]
    [InlineData("ShapeModule_", "Mesh")]
    [InlineData("ShapeModule_", "MeshRenderer")]
    [InlineData("ShapeModule_", "SkinnedMeshRenderer")]
    [InlineData("ShapeModule_", "Sprite")]
    [InlineData("ShapeModule_", "SpriteRenderer")]
    [InlineData("ShapeModule_", "Texture")]
    [InlineData("MainModule_", "CustomSimulationSpace")]
    public void A_reference_is_cleared_by_a_miss_and_by_the_end_of_its_object(string module, string name)
    {
        // Assets are passed by their native pointer, the simulation space as a scene object, and
        // the remaining names are component types added to a new object.
        int handle = name switch
        {
            "Mesh" => HandleOf(new Mesh().ToNativePointer()),
            "Sprite" => HandleOf(Sprite.Create(new Texture2D(2, 2), new Rect(0, 0, 2, 2), Vector2.Zero).ToNativePointer()),
            "Texture" => HandleOf(new Texture2D(2, 2).ToNativePointer()),
            "CustomSimulationSpace" => HandleOf(new GameObject("space")),
            _ => HandleOf(new GameObject(name).AddComponent(ContentTypes.Find(name)!)!),
        };
        void Set(int value) => Call.To(Enum.Parse<MethodSigCS>($"ParticleSystem_{module}Set{name}")).With(_system).With(value).Send();
        Twin Get() => Call.To(Enum.Parse<MethodSigCS>($"ParticleSystem_{module}Get{name}")).With(_system).Send().Read<Twin>();
        Set(handle);
        Assert.Equal(handle, HandleOf(Get()));
        // The system itself is no fitting object for these settings. The miss has to clear the
        // reference and not leave the old one in place.
        Set(_system);
        Assert.Equal(Twin.None, Get());
        Set(handle);
        // Destroys the engine object behind the handle. The setting still remembers it, but the
        // getter must answer None and not a Twin of something that has ended.
        EngineObject.DestroyImmediate((EngineObject)BindingObjectManager.Find<BindingObject>(handle)!.binder!);
        Assert.Equal(Twin.None, Get());
    }

    [Fact]
    public void Bursts_are_set_whole_or_not_at_all()
    {
        // The count follows a curve with multiplier 2; the minimum curve is given as handle 0,
        // which means none.
        var first = new WireBurst<int>(0.5f, new(ParticleCurveMode.Curve, 2, 0, NewCurve(), 0, 0), 3, 0.1f, 0.9f);
        var second = new WireBurst<int>(1, new(ParticleCurveMode.Constant, 0, 0, 0, 0, 7), 1, 0.2f, 1);
        Call.To(ParticleSystem_EmissionModule_SetBursts).With(_system).With(2).With(99).With(first).With(first).Send();
        Call.To(ParticleSystem_EmissionModule_SetBurst).With(_system).With(1).With(second).Send();
        // The message holds two bursts, so counts of 3, -1 and int.MaxValue cannot be met. Each
        // has to be refused as a whole, without storing the bursts that could be read or reserving
        // memory for the rest.
        foreach (int count in (int[])[3, -1, int.MaxValue])
            Call.To(ParticleSystem_EmissionModule_SetBursts).With(_system).With(count).With(0).With(second).With(second).Send();
        Call.To(ParticleSystem_EmissionModule_SetBurst).With(_system).With(2).With(second).Send();
        Call.To(ParticleSystem_EmissionModule_SetBurstCount).With(_system).With(-1).Send();
        // Three wrong lists, one index past the end and one negative count.
        Assert.Equal(5, TakeErrors().Length);

        MessageReader answer = Call.To(ParticleSystem_EmissionModule_GetBursts).With(_system).Send();
        Assert.Equal(2, answer.Read<int>());
        // Checked further down together with the answer of GetBurst for index 0, as both have to
        // describe the same burst.
        var all = answer.Read<WireBurst<Twin>>();
        Assert.Equal(new(1, new(ParticleCurveMode.Constant, 0, Twin.None, Twin.None, 0, 7), 1, 0.2f, 1), answer.Read<WireBurst<Twin>>());
        Assert.True(answer.IsAtEnd);
        foreach (var burst in new[] { all, Call.To(ParticleSystem_EmissionModule_GetBurst).With(_system).With(0).Send().Read<WireBurst<Twin>>() })
        {
            // The Twin of the curve cannot be foretold, so it is taken from the answer itself; its
            // keys are compared in the next step.
            Assert.Equal(new(0.5f, new(ParticleCurveMode.Curve, 2, Twin.None, burst.Count.Max, 0, 0), 3, 0.1f, 0.9f), burst);
            Assert.Equal(Keys, KeysOf(burst.Count.Max));
        }
        Assert.True(Call.To(ParticleSystem_EmissionModule_GetBursts).With(0).Send().IsAtEnd);
        // 45 bytes are one whole burst: 4 for the time, 29 for the curve and 4 each for cycles,
        // interval and probability. The list above, in contrast, answers a missing system with
        // nothing at all.
        Assert.Equal(new byte[45], Call.To(ParticleSystem_EmissionModule_GetBurst).With(0).With(0).Send().ReadRest().ToArray());
    }

    [Fact]
    public void Planes_are_a_list_with_empty_places()
    {
        int a = HandleOf(new GameObject("a")), b = HandleOf(new GameObject("b"));
        // Reads the list through the calls alone: first the count, then each place. An empty place
        // comes back as Twin.None and is shown as 0.
        int[] Planes() =>
        [
            .. Enumerable.Range(0, Call.To(ParticleSystem_CollisionModule_GetPlaneCount).With(_system).Send().Read<int>())
                .Select(i => Call.To(ParticleSystem_CollisionModule_GetPlane).With(_system).With(i).Send().Read<Twin>())
                .Select(twin => twin == Twin.None ? 0 : HandleOf(twin)),
        ];
        foreach (int plane in (int[])[a, 0, b, a])
            Call.To(ParticleSystem_CollisionModule_AddPlane).With(_system).With(plane).Send();
        // Takes out only the first a: from a, 0, b, a it leaves 0, b, a.
        Call.To(ParticleSystem_CollisionModule_RemovePlane).With(_system).With(a).Send();
        Assert.Equal([0, b, a], Planes());
        Call.To(ParticleSystem_CollisionModule_SetPlane).With(_system).With(0).With(a).Send();
        Call.To(ParticleSystem_CollisionModule_RemovePlaneByIndex).With(_system).With(2).Send();
        // After the removal the list has two places, so index 2 lies past the end; it is refused
        // with an error and does not make the list longer.
        Call.To(ParticleSystem_CollisionModule_SetPlane).With(_system).With(2).With(a).Send();
        Assert.Single(TakeErrors());
        Assert.Equal([a, b], Planes());
    }

    [Fact]
    public void The_script_plays_and_stops_and_the_switch_clears()
    {
        var calls = new Game.Calls.ParticleSystem(_system);
        Frames.Run(0.55f, 20);
        calls.Pause();
        Assert.True(Call.To(ParticleSystem_GetIsPaused).With(_system).Send().Read<bool>());
        calls.Stop();
        // Stop ends the emission but leaves the five particles alive. Play then adds five more to
        // them.
        Assert.Equal((5, true, false), (calls.ParticleCount, calls.IsAlive, System.IsEmitting));
        calls.Play();
        Frames.Run(0.55f, 20);
        Assert.Equal(10, calls.ParticleCount);
        // Switching the component off, unlike Stop, removes the particles at once.
        Call.To(Component_SetIsEnable).With(_system).With(false).Send();
        Assert.Equal((0, false), (calls.ParticleCount, calls.IsAlive));
    }

    [Fact]
    public void Positions_cross_in_the_memory_of_the_script()
    {
        int line = HandleOf(new GameObject("line").AddComponent<LineRenderer>()!), trail = HandleOf(new GameObject("trail").AddComponent<TrailRenderer>()!);
        Vector3[] three = [Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ];
        Call.To(LineRenderer_SetPositions).With(line).WithBlock<Vector3>(three).Send();
        Call.To(LineRenderer_SetPosition).With(line).With(0).With(Vector3.One).Send();
        // There are three positions but room for two, so the engine must not write past the room
        // it was told of.
        Assert.Equal([Vector3.One, Vector3.UnitY], PositionsOf(LineRenderer_GetPositions, line, room: 2));
        Assert.Equal(Vector3.UnitZ, Call.To(LineRenderer_GetPosition).With(line).With(2).Send().Read<Vector3>());

        Call.To(TrailRenderer_SetPositions).With(trail).WithBlock<Vector3>(three).Send();
        Assert.Equal(three, PositionsOf(TrailRenderer_GetPositions, trail, room: 5));
        // Of the two blocks, the second is what the visible positions show at the end, followed by
        // the three that AddPositions appends.
        Call.To(TrailRenderer_SetPositions).With(trail).WithBlock<Vector3>(three).WithBlock<Vector3>([Vector3.One]).Send();
        Call.To(TrailRenderer_AddPositions).With(trail).WithBlock<Vector3>(three).Send();

        // Five calls that must fail: no memory for one position, two impossible counts with an
        // address, an impossible length and an index past the end. Address 8 belongs to no usable
        // memory, so the count has to be checked before the address is touched; an access there
        // would end the whole test run.
        Call.To(TrailRenderer_SetPositions).With(trail).With(0L).With(1).Send();
        Call.To(TrailRenderer_AddPositions).With(trail).With(8L).With(int.MaxValue).Send();
        Call.To(LineRenderer_GetPositions).With(line).With(8L).With(-1).Send();
        Call.To(LineRenderer_SetPositionCount).With(line).With(int.MaxValue).Send();
        Call.To(LineRenderer_SetPosition).With(line).With(3).With(Vector3.One).Send();
        Assert.Equal(5, TakeErrors().Length);
        Assert.Equal([Vector3.One, .. three], PositionsOf(TrailRenderer_GetVisiblePositions, trail, room: 5));
    }

    [Fact]
    public void The_script_edits_a_curve()
    {
        int curve = NewCurve();
        Keyframe At(int index) => Call.To(AnimationCurve_Get).With(curve).With(index).Send().Read<Keyframe>();
        int Add(float time) => Call.To(AnimationCurve_AddKey).With(curve).With(new Vector4(time, 5, 6, 7)).Send().Read<int>();
        int Move(int index, float time) => Call.To(AnimationCurve_MoveKey).With(curve).With(index).With(new Vector4(time, 0, 0, 0)).Send().Read<int>();
        // The new key lands at index 2, between 0.5 and 1. A time that is already taken and one
        // that is no number give -1.
        Assert.Equal((2, -1, -1), (Add(0.75f), Add(0.5f), Add(float.NaN)));
        // Time 1 belongs to another key, so the move is refused. The tuple is evaluated from left
        // to right, so At(2) shows the key after the attempt.
        Assert.Equal((-1, new Keyframe(0.75f, 5, 6, 7)), (Move(2, 1), At(2)));
        // A move returns the new index: at time -1 the key becomes the first. It is then removed
        // by index 0, which leaves the three keys of Keys again.
        Assert.Equal((2, 0), (Move(2, 0.75f), Move(2, -1)));
        Call.To(AnimationCurve_RemoveKey).With(curve).With(0).Send();
        // The weight blends the slopes to both neighbours, 6 and 10 at the middle key: 0 gives
        // their mean 8, -1 the left and 1 the right one. The outer keys have one neighbour, so the
        // weight does not matter there.
        foreach ((int index, float weight, float slope) in new[] { (1, 0f, 8f), (1, -1, 6), (1, 1, 10), (0, 0, 6), (2, -1, 10) })
        {
            Call.To(AnimationCurve_SmoothTangents).With(curve).With(index).With(weight).Send();
            Assert.Equal(Keys[index] with { InTangent = slope, OutTangent = slope }, At(index));
        }
        Call.To(AnimationCurve_SetPostWrapMode).With(curve).With((byte)CurveWrapMode.Loop).Send();
        // Loop takes 1.5 back to 0.5, exactly onto the key with value 4.
        Assert.Equal(4, Call.To(AnimationCurve_Evaluate).With(curve).With(1.5f).Send().Read<float>());

        // Here a key is 32 bytes: time, value and both tangents, then a second group with the
        // weight mode and the two weights. The mode is an integer between floats, so its bits are
        // passed as a float; the 99 leaves no trace in the key that is read back.
        Call.To(AnimationCurve_SetKeys).With(curve).WithAddressOf<Vector4>([new(1, 2, 3, 4), new(99, BitConverter.Int32BitsToSingle(3), 5, 6)]).With(1).Send();
        Assert.Equal(new Keyframe(1, 2, 3, 4) { WeightedTangents = TangentWeights.Both, InWeight = 5, OutWeight = 6 }, At(0));
        Call.To(AnimationCurve_ClearKeys).With(curve).Send();
        Assert.Equal(0, Call.To(AnimationCurve_GetLength).With(curve).Send().Read<int>());
    }

    [Fact]
    public void Wrong_calls_on_curves_and_gradients_are_logged_and_change_nothing()
    {
        int curve = NewCurve(), gradient = NewGradient();
        foreach ((long address, int count) in new[] { (0L, 1), (8L, -1), (8L, int.MaxValue) })
        {
            Call.To(AnimationCurve_SetKeys).With(curve).With(address).With(count).Send();
            // The colour part is valid but empty, the alpha part is wrong. Both have to be checked
            // before either is stored, or the colours would be lost.
            Call.To(Gradient_SetKeys).With(gradient).With(0L).With(0).With(address).With(count).Send();
        }
        Call.To(AnimationCurve_RemoveKey).With(curve).With(3).Send();
        Call.To(AnimationCurve_GetKeys).With(gradient).Send();
        Call.To(Gradient_GetMode).With(0).Send();
        // Six from the loop, then an index past the end, a handle of the wrong type and no handle.
        Assert.Equal(9, TakeErrors().Length);
        Call.To(Gradient_Alloc).With(0L).Send();
        Assert.Contains("NullReferenceException: handle", Assert.Single(TakeErrors()));
        Assert.Equal(Keys, Call.To(AnimationCurve_GetKeys).With(curve).Send().ReadArray<Keyframe>());
        // In Fixed mode 0.1 takes the colour of the next key, red at 0.25, and the only alpha of
        // 0.5. So neither part of the gradient has changed.
        Assert.Equal(new Color(1, 0, 0, 0.5f), Call.To(Gradient_Evaluate).With(gradient).With(0.1f).Send().Read<Color>());
    }

    private static unsafe int RoundTrip<T>(MethodSigCS set, MethodSigCS get, int handle, params T[] values) where T : unmanaged
    {
        foreach (T value in values)
        {
            Call.To(set).With(handle).With(value).Send();
            // The id stands on both sides, so that a failure names the getter; one test case runs
            // through many of them.
            Assert.Equal((get, value), (get, Call.To(get).With(handle).Send().Read<T>()));
        }
        return sizeof(T);
    }

    private static unsafe Vector3[] PositionsOf(MethodSigCS id, int handle, int room)
    {
        var positions = new Vector3[room];
        // The engine writes through the bare address, so the array must not be moved by the
        // garbage collector during the call. The answer is the number of positions written, and
        // the unused rest is cut off.
        fixed (Vector3* address = positions)
            return positions[..Call.To(id).With(handle).With((long)address).With(room).Send().Read<int>()];
    }

    private int RoundTripCurves(MethodSigCS set, MethodSigCS get)
    {
        // Each curve has a second pair of calls whose names end in Multiplier, as in SetStartSpeed
        // and SetStartSpeedMultiplier.
        MethodSigCS setMultiplier = Enum.Parse<MethodSigCS>(set + "Multiplier"), getMultiplier = Enum.Parse<MethodSigCS>(get + "Multiplier");
        WireCurve<Twin> Get() => Call.To(get).With(_system).Send().Read<WireCurve<Twin>>();
        // The system's handle stands where a curve belongs, so the getter has to answer None for
        // it.
        Call.To(set).With(_system).With(new WireCurve<int>(ParticleCurveMode.Constant, 1, 0, _system, 2, 3)).Send();
        RoundTrip(setMultiplier, getMultiplier, _system, 7f);
        // For a constant, the multiplier call changes the upper constant, from 3 to 7, and leaves
        // the field Multiplier at 1. With curves, below, it changes that field and leaves the
        // constants.
        Assert.Equal(new(ParticleCurveMode.Constant, 1, Twin.None, Twin.None, 2, 7), Get());

        int min = NewCurve(keys: 1), max = NewCurve();
        Call.To(set).With(_system).With(new WireCurve<int>(ParticleCurveMode.TwoCurves, 1, min, max, 2, 3)).Send();
        RoundTrip(setMultiplier, getMultiplier, _system, 8f);
        WireCurve<Twin> first = Get();
        // Empties the curve that was handed in and one that was handed out. Neither may reach the
        // system's own curves, so both the setter and the getter have to copy.
        Call.To(AnimationCurve_ClearKeys).With(min).Send();
        Call.To(AnimationCurve_ClearKeys).With(HandleOf(first.Max)).Send();
        WireCurve<Twin> second = Get();
        Assert.Equal(new(ParticleCurveMode.TwoCurves, 8, second.Min, second.Max, 2, 3), second);
        Assert.Equal(Keys[..1], KeysOf(second.Min));
        Assert.Equal(Keys, KeysOf(second.Max));
        // 1 byte for the mode, 4 for the multiplier, 8 for each Twin and 4 for each constant.
        return 29;
    }

    private int RoundTripGradients(MethodSigCS set, MethodSigCS get)
    {
        int gradient = NewGradient();
        Call.To(set).With(_system).With(ParticleColorMode.TwoGradients).With(0).With(gradient).With(Color.Black).With(Color.White).Send();
        // Empties the script's gradient after it was set; the keys checked below must come from
        // the system's own copy.
        Call.To(Gradient_SetColorKeys).With(gradient).With(0L).With(0).Send();
        MessageReader answer = Call.To(get).With(_system).Send();
        Assert.Equal((ParticleColorMode.TwoGradients, Twin.None), (answer.Read<ParticleColorMode>(), answer.Read<Twin>()));
        Twin max = answer.Read<Twin>();
        Assert.Equal((Color.Black, Color.White), (answer.Read<Color>(), answer.Read<Color>()));
        AssertGradient(max);
        // 1 byte for the mode, 8 for each Twin and 16 for each colour.
        return 49;
    }

    private static int RoundTripCopy(MethodSigCS set, MethodSigCS get, int handle, int value, Action<Twin> check)
    {
        Twin Get() => Call.To(get).With(handle).Send().Read<Twin>();
        // Setting nothing first gives a Twin to compare with, so the test sees that the second
        // call really replaced the value and did not just leave the old one.
        Call.To(set).With(handle).With(0).Send();
        Twin first = Get();
        Call.To(set).With(handle).With(value).Send();
        check(Get());
        Assert.NotEqual(first, Get());
        return sizeof(long);
    }

    private int NewCurve(int keys = 3)
    {
        // Alloc ties a new curve to a fresh Twin and answers with its handle, which the further
        // calls use.
        int curve = Call.To(AnimationCurve_Alloc).With(NewTwin()).Send().Read<int>();
        foreach (Keyframe key in Keys[..keys])
            Call.To(AnimationCurve_AddKey).With(curve).With(new Vector4(key.Time, key.Value, key.InTangent, key.OutTangent)).Send();
        return curve;
    }

    private int NewGradient()
    {
        int gradient = Call.To(Gradient_Alloc).With(NewTwin()).Send().Read<int>();
        Call.To(Gradient_SetKeys).With(gradient).WithBlock<GradientColorKey>(ColorKeys).WithBlock<GradientAlphaKey>(AlphaKeys).Send();
        // Fixed differs from the blending that a new gradient starts with, so AssertGradient
        // notices when a copy loses the mode.
        Call.To(Gradient_SetMode).With(gradient).With((byte)GradientMode.Fixed).Send();
        return gradient;
    }

    /// <summary>
    /// Goes through the calls like a script and not through engine objects, so it works for any
    /// curve that an answer has brought.
    /// </summary>
    private Keyframe[] KeysOf(Twin curve) => Call.To(AnimationCurve_GetKeys).With(HandleOf(curve)).Send().ReadArray<Keyframe>()!;

    private void AssertGradient(Twin gradient)
    {
        Assert.Equal(ColorKeys, Call.To(Gradient_GetColorKeys).With(HandleOf(gradient)).Send().ReadArray<GradientColorKey>());
        Assert.Equal(AlphaKeys, Call.To(Gradient_GetAlphaKeys).With(HandleOf(gradient)).Send().ReadArray<GradientAlphaKey>());
        Assert.Equal((byte)GradientMode.Fixed, Call.To(Gradient_GetMode).With(HandleOf(gradient)).Send().Read<byte>());
    }

    /// <summary>
    /// Lies in the message without gaps: the mode takes one byte and the multiplier follows at
    /// once, which the usual alignment would shift by three bytes. T is int on the way in, where
    /// curves are handles, and Twin on the way out, which makes 21 and 29 bytes.
    /// </summary>
    [StructLayout(LayoutKind.Sequential, Pack = 1)]
    private record struct WireCurve<T>(ParticleCurveMode Mode, float Multiplier, T Min, T Max, float ConstantMin, float ConstantMax) where T : unmanaged;

    /// <summary>
    /// Holds the curve in its middle, so it needs the same dense layout and the same choice of T.
    /// </summary>
    [StructLayout(LayoutKind.Sequential, Pack = 1)]
    private record struct WireBurst<T>(float Time, WireCurve<T> Count, int Cycles, float Interval, float Probability) where T : unmanaged;
}
