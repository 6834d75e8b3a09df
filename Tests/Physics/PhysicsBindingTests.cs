/*
 * Sends physics calls as the script side does, as messages built with Call.To, With and Send, and
 * checks the raw bytes that come back. The opposite direction is covered too: TakeCalls lists what
 * the engine asked of the script, and TakeErrors what was logged. Several tests set Answer, which
 * runs in the middle of an engine call, to destroy objects or start another query there before
 * AnswerWithTwin replies. Twins are the script's counterparts of engine objects, and HandleOf
 * gives the handles by which calls name their targets. Both Take methods are also used to clear
 * earlier entries or to confirm that nothing else was logged.
 */
using System.Numerics;
using Engine;
using Game.Client;
using Tests.Harness;
using Tulk;
using Tulk.Events;
using Xunit;

namespace Tests.Physics;

public sealed unsafe class PhysicsBindingTests : ScriptTest
{
    private const byte HitTriggers = (byte)TriggerMode.Hit;
    /// <summary>
    /// The PhysicsScene calls take this handle as their first argument.
    /// </summary>
    private readonly int _scene;

    public PhysicsBindingTests()
    {
        // The tests pick components out of listener_types, so the setup has to come before them.
        PhysicsEventUtility.Setup();
        _scene = Game.Calls.Physics.DefaultScene;
    }

    private static SphereCollider AddSphere(Vector3 position, string name = "sphere")
    {
        var sphere = new GameObject(name).AddComponent<SphereCollider>()!;
        sphere.Transform.Position = position;
        return sphere;
    }

    /// <summary>Steps without the main loop's other work.</summary>
    private void Step(int count)
    {
        for (int i = 0; i < count; i++)
            Call.To(MethodSigCS.PhysicsScene_Simulate).With(_scene).With(0.02f).Send();
    }

    [Fact]
    public void A_ray_answers_one_record_and_whether_it_hit()
    {
        SphereCollider target = AddSphere(Vector3.Zero);
        // The ray runs along z from z = -5. At x = 0 it meets the sphere of radius 0.5 after 4.5;
        // at x = 1 it passes beside it.
        Call Cast(float x) => Call.To(MethodSigCS.PhysicsScene_Raycast).With(_scene).With(new Vector3(x, 0, -5)).With(Vector3.UnitZ)
            .With(100f).With(-1).With(HitTriggers);

        byte[] answer = Cast(0).Send().ReadRest().ToArray();
        // The answer is a hit record of 44 bytes, followed by one byte that tells whether anything
        // was hit.
        Assert.Equal((45, 1), (answer.Length, answer[44]));
        var hit = System.Runtime.InteropServices.MemoryMarshal.Read<RaycastHit>(answer);
        Assert.Equal((4.5f, -Vector3.UnitZ, target.InstanceId), (hit.Distance, hit.Normal, hit.ColliderId));
        // After a miss the record is cleared as well, so no stale hit can reach the script.
        Assert.Equal(new byte[45], Cast(1).Send().ReadRest().ToArray());
        Assert.True(Game.Calls.Physics.Raycast(new Vector3(0, 0, -5), Vector3.UnitZ, out RaycastHit same));
        Assert.Equal(hit, same);
    }

    [Fact]
    public void Hits_go_to_the_scripts_memory_as_far_as_there_is_room()
    {
        int[] spheres = [.. Enumerable.Range(0, 5).Select(i => AddSphere(new Vector3(0, 0, i * 2)).InstanceId)];
        Span<byte> memory = stackalloc byte[200];
        // The pattern shows later which bytes the calls have written.
        memory.Fill(0xAB);
        int Cast(float x, int capacity, void* address) => Call.To(MethodSigCS.PhysicsScene_RaycastNonAlloc).With(_scene)
            .With(new Vector3(x, 0, -5)).With(Vector3.UnitZ).With((nint)address).With(capacity).With(100f).With(-1).With(HitTriggers)
            .Send().Read<int>();

        fixed (byte* address = memory)
        {
            // A miss must leave the memory as it was.
            Assert.Equal(0, Cast(9, 2, address));
            Assert.Equal(0xAB, memory[0]);
            Assert.Equal(2, Cast(0, 2, address));
            // A null address is accepted when there is room for nothing. With a capacity of 3 it
            // is an error, as is a negative capacity.
            Assert.Equal(0, Cast(0, 0, null));
            Assert.Equal(5, Game.Calls.Physics.RaycastAll(new Vector3(0, 0, -5), Vector3.UnitZ).Length);
            Assert.Throws<InvalidOperationException>(() => Cast(0, -1, null));
            Assert.Throws<InvalidOperationException>(() => Cast(0, 3, null));
        }
        Assert.Equal(2, TakeErrors().Length);
        // Two records of 44 bytes fill the first 88, and the last four bytes of each hold the
        // collider's id. So bytes 84 to 88 prove that the second record is whole, and the pattern
        // after them that a third was not begun.
        Assert.Contains(BitConverter.ToInt32(memory[84..88]), spheres);
        Assert.All(memory[88..].ToArray(), b => Assert.Equal(0xAB, b));
    }

    /// <summary>While it is asked for the twins the script runs another query, which uses the same scratch memory.</summary>
    [Theory]
    [InlineData(MethodSigCS.Physics_OverlapSphere)]
    [InlineData(MethodSigCS.Physics_OverlapSphereNonAlloc)]
    public void Found_colliders_survive_what_the_script_does_meanwhile(MethodSigCS id)
    {
        // This makes the sphere's type known to the script side. The box below is left unknown on
        // purpose, so that no twin can be made for it.
        HandleOf(typeof(SphereCollider));
        for (int i = 0; i < 3; i++)
            AddSphere(new Vector3(i * 0.1f, 0, 0), "found" + i);
        new GameObject("unknown type").AddComponent<BoxCollider>();
        AddSphere(new Vector3(50, 0, 0), "elsewhere");

        var names = new List<string>();
        Answer = call =>
        {
            // The nested query finds the far sphere alone. If it overwrote the outer query's
            // results, "elsewhere" would appear among the names or a found sphere would be
            // missing.
            if (call.Id == MethodSigScript.ComAlloc)
                Overlap(MethodSigCS.PhysicsScene_OverlapSphereNonAlloc, new Vector3(50, 0, 0), new long[1]);
            return AnswerWithTwin(call);
        };
        long[] twins = new long[10];
        int count = Overlap(id, Vector3.Zero, twins);
        for (int i = 0; i < count; i++)
        {
            // A zero stands for the box, which has no twin.
            if (twins[i] == 0)
                continue;
            names.Add(BindingObjectManager.Find<ComponentWrapper>(HandleOf(new Twin(twins[i])))!.component!.Name);
        }
        Assert.Equal(["found0", "found1", "found2"], names.Order());
        // The call that answers an array keeps a place for the box, so it counts 4. The one that
        // fills the script's memory leaves the box out and counts 3.
        Assert.Equal(id == MethodSigCS.Physics_OverlapSphere ? 4 : 3, count);
        Assert.Contains("native type missing :: Engine.BoxCollider", Assert.Single(TakeErrors()));
    }

    /// <summary>
    /// Runs one of three overlap calls with a radius of 1 and returns the count, with the twins in
    /// the given array. Two of them write through the address themselves. Physics_OverlapSphere
    /// answers the count and then the twins, which are copied here, so the array needs room for as
    /// many as are found.
    /// </summary>
    private int Overlap(MethodSigCS id, Vector3 center, long[] twins)
    {
        // The array stays pinned until the call has returned, since the engine writes to its
        // address.
        fixed (long* address = twins)
        {
            Call call = Call.To(id);
            if (id == MethodSigCS.PhysicsScene_OverlapSphereNonAlloc)
                call = call.With(_scene);
            call = call.With(center).With(1f);
            if (id != MethodSigCS.Physics_OverlapSphere)
                return call.With((nint)address).With(twins.Length).With(-1).With(HitTriggers).Send().Read<int>();

            MessageReader answer = call.With(-1).With(HitTriggers).Send();
            int count = answer.Read<int>();
            for (int i = 0; i < count; i++)
                twins[i] = answer.Read<long>();
            return count;
        }
    }

    [Fact]
    public void Triggers_report_what_passes_through()
    {
        HandleOf(typeof(SphereCollider));
        SphereCollider zone = AddSphere(Vector3.Zero, "zone");
        zone.IsTrigger = true;
        var body = AddSphere(new Vector3(-2, 0, 0), "body").GameObject.AddComponent<Rigidbody>()!;
        body.UseGravity = false;
        // Both radii are 0.5, so the spheres touch while x is between -1 and 1. At 0.2 a step that
        // is about ten steps, and 30 steps carry the body well past.
        body.Velocity = new Vector3(10, 0, 0);
        // The index is the event mask without its low ten bits: 0x1C00 gives 7, the listener for
        // all three trigger events.
        zone.GameObject.AddComponent(PhysicsEventUtility.listener_types[0x1C00 >> 10]!);
        // What the setup has sent is dropped, so that the list below begins with the first
        // contact.
        TakeCalls();

        Step(30);
        string[] calls = [.. TakeCalls().Where(c => !c.StartsWith("GODoEvent"))];
        // The first contact introduces both objects and the collider, then tells the whole of it.
        Assert.Equal(["GOAlloc 2", "GOAlloc 4"], calls[..2]);
        Assert.StartsWith("ComAlloc t1 ", calls[2]);
        Assert.Equal("GODoTriggerEvent t2 0 t4", calls[3]);
        // The number after the listener's twin is 0 for the first contact, 1 while it lasts and 2
        // at its end.
        Assert.All(calls[4..^1], c => Assert.Equal("GODoTriggerEvent t2 1 t4", c));
        Assert.Equal("GODoTriggerEvent t2 2 t4", calls[^1]);
        Assert.True(calls.Length > 8);
    }

    /// <summary>The script is asked for the twin of what has come into a trigger, or has hit an object that it does not know yet.</summary>
    [Theory]
    [InlineData(true, "the zone", "")]
    [InlineData(true, "the body", "GODoTriggerEvent t2 0 t0")]
    [InlineData(false, "the zone", "")]
    public void No_event_names_the_freed_twin_of_its_object(bool isTrigger, string destroyed, string expected)
    {
        HandleOf(typeof(SphereCollider));
        // The centres are 0.8 apart and the radii add up to 1, so the two overlap from the first
        // step.
        SphereCollider zone = AddSphere(Vector3.Zero, "zone"), body = AddSphere(new Vector3(0, 0.8f, 0), "body");
        zone.IsTrigger = isTrigger;
        body.GameObject.AddComponent<Rigidbody>();
        // The zone's twin is made beforehand, so that the request during the step is for the body.
        if (isTrigger)
            HandleOf(zone.GameObject);
        // Index 1 hears the start of a trigger contact, index 8 the start of a collision.
        zone.GameObject.AddComponent(PhysicsEventUtility.listener_types[isTrigger ? 1 : 8]!);
        TakeCalls();
        Answer = call =>
        {
            // The object dies while the engine waits for a twin, between finding the contact and
            // telling of it. Without the zone there is nobody to tell; without the body the event
            // still comes, with t0 in its place.
            if (call.Id == MethodSigScript.GOAlloc)
                EngineObject.DestroyImmediate(destroyed == "the zone" ? zone.GameObject : body.GameObject);
            return AnswerWithTwin(call);
        };
        Step(3);
        Assert.Equal(expected, string.Join(' ', TakeCalls().Where(static call => call.StartsWith("GODoTrigger") || call.StartsWith("GODoCollider"))));
    }

    /// <summary>
    /// Bits 10 to 12 choose the trigger events, 13 to 15 the collision events and 16 the
    /// character's hits. Thus 1025 gives PET0, as its lowest bit has no listener, and 0x203FF has
    /// none of the seven bits, so no listener remains.
    /// </summary>
    [Theory]
    [InlineData(1025, "PET0")]
    [InlineData(1024 + 8192, "PET0C0")]
    [InlineData(65536, "PECC")]
    [InlineData(0x1FC00, "PET0T1T2C0C1C2CC")]
    [InlineData(0x203FF, null)]
    public void The_script_chooses_what_an_object_hears(int events, string? expected)
    {
        var target = new GameObject("target");
        int handle = HandleOf(target);
        Call.To(MethodSigCS.GO_EventChanged).With(handle).With(0).With(8192).Send();
        Assert.Equal("PEC0", target.GetComponent<PEBASE>()!.GetType().Name);
        // The call takes the old mask and the new one. The listener for 8192 has to go, because
        // SingleOrDefault throws if two are found.
        Call.To(MethodSigCS.GO_EventChanged).With(handle).With(8192).With(events).Send();
        var listeners = new List<PEBASE>();
        target.GetComponents(listeners);
        Assert.Equal(expected, listeners.SingleOrDefault().Alive()?.GetType().Name);
        // Seven bits make 128 combinations, and the empty one has no type.
        Assert.Equal(127, PhysicsEventUtility.listener_types.Distinct().Count(t => t is not null));
    }

    [Fact]
    public void A_move_answers_its_own_flags_after_the_hits_were_told()
    {
        var floor = new GameObject("floor").AddComponent<BoxCollider>()!;
        // The top of the floor is at y = 0.5, so a move of 1 down from 1.7 ends on it.
        floor.Size = new Vector3(10, 1, 10);
        var character = new GameObject("character").AddComponent<CharacterController>()!;
        character.Transform.Position = new Vector3(0, 1.7f, 0);
        character.GameObject.AddComponent(PhysicsEventUtility.listener_types[64]!);
        int handle = HandleOf(character);
        // The handle is made before the move, so that the callback can name the floor at once.
        int floorHandle = HandleOf(floor.GameObject);
        TakeCalls();
        Answer = call =>
        {
            // The script destroys the floor while the move is still telling its hits. The answer
            // and the grounded state must nevertheless be those of this move.
            if (call.Id == MethodSigScript.GODoCCEvent)
                Call.To(MethodSigCS.GO_Destroy).With(floorHandle).Send();
            return AnswerWithTwin(call);
        };

        byte[] answer = Call.To(MethodSigCS.CharacterController_Move).With(handle).With(new Vector3(0, -1, 0)).Send().ReadRest().ToArray();
        Assert.Equal([(byte)CollisionFlags.Below], answer);
        // The variable still holds a reference; the engine's own comparison reports a destroyed
        // object as null.
        Assert.True(floor == null);
        ReceivedCall hit = Assert.Single(TakeReceived(), c => c.Id == MethodSigScript.GODoCCEvent);
        Assert.Equal(8 + 48, hit.Arguments.Length);
        Assert.True(Call.To(MethodSigCS.CharacterController_GetIsGrounded).With(handle).Send().Read<bool>());
    }

    [Fact]
    public void Missing_objects_have_their_documented_values()
    {
        // A light is neither a collider nor a body, so each Ask addresses an object of the wrong
        // type. The calls further down use the handle 0, which names nothing.
        var others = HandleOf(new GameObject("light").AddComponent<Light>()!);
        T Ask<T>(MethodSigCS id) where T : unmanaged => Call.To(id).With(others).Send().Read<T>();
        Assert.Equal(Vector3.One, Ask<Vector3>(MethodSigCS.BoxCollider_GetSize));
        Assert.Equal(Vector3.Zero, Ask<Vector3>(MethodSigCS.BoxCollider_GetCenter));
        Assert.Equal(Quaternion.Identity, Ask<Quaternion>(MethodSigCS.Rigidbody_GetRotation));
        Assert.Equal(Quaternion.Identity, Ask<Quaternion>(MethodSigCS.Rigidbody_GetInertiaTensorRotation));
        Assert.Equal(0, Ask<int>(MethodSigCS.Collider_GetExcludeLayers));
        Assert.True(Call.To(MethodSigCS.Physics_GetIgnoreCollision).With(0).With(0).Send().Read<bool>());
        Assert.Null(Call.To(MethodSigCS.Rigidbody_SweepTestAll).With(0).With(Vector3.UnitX).With(1f).With(HitTriggers).Send().ReadArray<RaycastHit>());
        // The second argument is the bare address 8, so the test passes only if the missing
        // collider is noticed before anything is read from there.
        Assert.Equal(new byte[45], Call.To(MethodSigCS.Collider_Raycast).With(0).With((nint)8).With(1f).Send().ReadRest().ToArray());

        // The 17 bytes are a direction of 12, a distance of 4 and one byte for the result.
        Assert.Equal(new byte[17], Call.To(MethodSigCS.Physics_ComputePenetration)
            .With(0).With(Vector3.One).With(Quaternion.Identity).With(0).With(Vector3.One).With(Quaternion.Identity).Send().ReadRest().ToArray());
        // This is the whole log of the test, so the calls before this one have to answer without
        // an error.
        Assert.Equal(["Physics::ComputePenetration : ArgumentNullException"], TakeErrors());
    }

    /// <summary>Every setting of a body comes back as it was set, through the script's own calls.</summary>
    [Fact]
    public void Settings_of_a_body_come_back()
    {
        int body = HandleOf(new GameObject("body").AddComponent<Rigidbody>()!);
        // Setters are paired with getters by name, so a new pair is covered without a change here.
        // One body serves them all, and what was set earlier stays in force.
        foreach (MethodSigCS setId in Enum.GetValues<MethodSigCS>())
        {
            string name = setId.ToString();
            if (!name.StartsWith("Rigidbody_Set") || !Enum.TryParse(name.Replace("_Set", "_Get"), out MethodSigCS getId))
                continue;
            // The length of the getter's answer tells the type: 1 byte for a flag, 4 for a number,
            // 12 for a vector and otherwise a quaternion.
            byte[] value = Call.To(getId).With(body).Send().ReadRest().ToArray();
            switch (value.Length)
            {
                case 1:
                    value[0] ^= 1;
                    Call.To(setId).With(body).With(value[0]).Send();
                    break;
                case 4:
                    // Flipping one low bit changes an integer and a float alike: 0 becomes 4, and
                    // 1f becomes its near neighbour. The bits are sent as an int, since the
                    // message carries the same four bytes.
                    value[0] ^= 4;
                    Call.To(setId).With(body).With(BitConverter.ToInt32(value)).Send();
                    break;
                case 12:
                    Call.To(setId).With(body).With(new Vector3(1, 2, 3)).Send();
                    value = [.. BitConverter.GetBytes(1f), .. BitConverter.GetBytes(2f), .. BitConverter.GetBytes(3f)];
                    break;
                default:
                    // This is a half turn about y. Its length is 1, so normalizing would not alter
                    // it.
                    Call.To(setId).With(body).With(new Quaternion(0, 1, 0, 0)).Send();
                    value = [.. BitConverter.GetBytes(0f), .. BitConverter.GetBytes(1f), .. BitConverter.GetBytes(0f), .. BitConverter.GetBytes(0f)];
                    break;
            }
            if (setId is MethodSigCS.Rigidbody_SetVelocity or MethodSigCS.Rigidbody_SetAngularVelocity)
                Call.To(MethodSigCS.Rigidbody_SetIsKinematic).With(body).With(false).Send(); // a kinematic one keeps none
            // The id is part of the comparison, so that a failure names the setting.
            Assert.Equal((setId, Convert.ToHexString(value)), (setId, Convert.ToHexString(Call.To(getId).With(body).Send().ReadRest())));
        }
    }
}
