/*
 * Closes walls, lifts, platforms and doors in on a CharacterController and checks where it ends
 * up. Most tests build a scene, get from Mover a delegate that places the moving collider, and
 * give Run a tick that calls this delegate before Move, so that the character answers to the
 * newest place. Two tests set the character's transform into geometry instead, and the last makes
 * the physics steps itself after switching the global simulation mode. AddCharacter puts the
 * transform at the feet, so a character at rest on the floor has a height of one Skin.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;
using Xunit;

namespace Tests.Physics;

/// <summary>A character among things that come to it, and have no regard for the room it has left.</summary>
public sealed class CharacterPressureTests : PhysicsTest
{
    /// <summary>
    /// AddCharacter does not pass this on, so it has to equal the skin width that the controller
    /// starts with.
    /// </summary>
    private const float Skin = 0.08f;

    [Theory]
    [InlineData(20, true, false)]
    [InlineData(60, false, false)]
    [InlineData(60, true, true)]
    [InlineData(200, false, true)]
    public void A_monster_squeezes_the_character_against_walls_but_not_into_them(int framesPerSecond, bool isBody, bool ofMeshes)
    {
        AddFloor();
        // The niche ends at z = 1.15 - 0.15 = 1, so a radius of 0.35 allows the character no more
        // than z = 0.65; the limit below adds a millimetre.
        AddWall(new Vector3(0, 1.5f, 1.15f), new Vector3(2, 3, 0.3f), ofMeshes);
        AddWall(new Vector3(-0.6f, 1.5f, 0.5f), new Vector3(0.3f, 3, 1), ofMeshes);
        AddWall(new Vector3(0.6f, 1.5f, 0.5f), new Vector3(0.3f, 3, 1), ofMeshes);
        CharacterController character = AddCharacter(new Vector3(0, 0, 0.4f));
        var monster = Add("monster", new Vector3(0.1f, 1, -2)).AddComponent<CapsuleCollider>()!;
        (monster.Radius, monster.Height) = (0.35f, 2);
        Action<Vector3> put = Mover(monster, isBody);
        Run(framesPerSecond, seconds: 4, time =>
        {
            put(new Vector3(0.1f, 1, MathF.Min(time * 2 - 2, 1.5f))); // through the character and the wall
            character.Move(new Vector3(0, -1f / framesPerSecond, 0));
            Vector3 place = character.Transform.Position;
            Assert.True(place.Z < 0.651f && place.Y > 0, $"at {place} after {time} s");
            // This is the character's own capsule, with ends 0.35 above the feet and 0.35 below
            // the top at 1.8, but a centimetre thinner: touching a wall finds nothing, sinking
            // deeper into it does.
            Collider[] touched = Scene.OverlapCapsule(place + new Vector3(0, 0.35f, 0), place + new Vector3(0, 1.45f, 0), 0.34f);
            Assert.All(touched, collider => Assert.True(collider == character || collider == monster, collider.Name));
        });
    }

    [Theory]
    [InlineData(20, true, false)]
    [InlineData(60, false, false)]
    [InlineData(200, true, true)]
    public void Below_a_lift_that_comes_down_the_character_stays_where_it_is(int framesPerSecond, bool isBody, bool isMesh)
    {
        AddFloor();
        CharacterController character = AddCharacter(default);
        Action<Vector3> put = Mover(AddWall(new Vector3(0, 2.5f, 0), new Vector3(3, 0.2f, 3), isMesh), isBody);
        Run(framesPerSecond, seconds: 7, time =>
        {
            // At its lowest the lift has its underside at 0.1, deep inside the character, which
            // must still neither sink nor slide.
            put(new Vector3(0, MathF.Max(2.5f - time, 0.2f) + MathF.Max(time - 4.5f, 0), 0)); // rests for two seconds
            character.Move(new Vector3(0, -1f / framesPerSecond, 0));
            AssertNear(new Vector3(0, Skin, 0), character.Transform.Position, 0.01f);
            Assert.True(character.IsGrounded);
        });
    }

    [Fact]
    public void A_platform_carries_the_character_below_a_ceiling_and_down_again()
    {
        AddBox(new Vector3(0, 4.5f, 0), new Vector3(10, 1, 10), "ceiling");
        CharacterController character = AddCharacter(default);
        Action<Vector3> put = Mover(AddBox(new Vector3(0, -0.1f, 0), new Vector3(3, 0.2f, 3), "platform"), isBody: true);
        Run(framesPerSecond: 60, seconds: 8, time =>
        {
            float top = MathF.Max(4 - MathF.Abs(time - 4), 0); // up to the ceiling
            put(new Vector3(0, top - 0.1f, 0));
            character.Move(new Vector3(0, -3f / 60, 0)); // some frames have two steps
            // The ceiling at 4 stops the feet at 4 - 1.8 - 0.08 = 2.12, while the platform goes on
            // into the character. The tolerance around half a skin allows from 0.05 below the
            // expected surface to 0.13 above it.
            AssertNear(MathF.Min(top, 4 - Height - Skin) + Skin / 2, character.Transform.Position.Y, 0.09f);
            Assert.True(character.IsGrounded);
        });
    }

    /// <summary>There is room for the character itself, but not for its whole skin.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Under_a_low_ceiling_a_platform_lifts_the_character_out_of_itself(bool isBody)
    {
        AddBox(new Vector3(0, 4.5f, 0), new Vector3(10, 1, 10), "ceiling");
        CharacterController character = AddCharacter(default);
        Action<Vector3> put = Mover(AddBox(new Vector3(0, -0.1f, 0), new Vector3(3, 0.2f, 3), "platform"), isBody);
        Run(framesPerSecond: 60, seconds: 4, time =>
        {
            put(new Vector3(0, MathF.Min(time, 4 - Height - 0.05f) - 0.1f, 0));
            character.Move(new Vector3(0, -0.01f, 0));
        });
        Assert.True(character.IsGrounded);
        // The platform stops with its top at 2.15 and the ceiling is at 4, so a body of 1.8 has
        // just these five centimetres.
        Assert.InRange(character.Transform.Position.Y, 4 - Height - 0.0501f, 4 - Height);
    }

    /// <summary>The character stands on the edge of the platform, which pushes it sideways too.</summary>
    [Fact]
    public void A_platform_that_rises_past_a_ledge_does_not_make_the_character_hop()
    {
        AddFloor();
        AddBox(new Vector3(-1.44f, 0.5f, 0), new Vector3(2, 1, 10), "ledge");
        CharacterController character = AddCharacter(new Vector3(-0.03f, 0, 0));
        Action<Vector3> put = Mover(AddBox(new Vector3(1, -0.1f, 0), new Vector3(2, 0.2f, 3), "platform"), isBody: false);
        Run(framesPerSecond: 60, seconds: 2, time =>
        {
            put(new Vector3(1, time - 0.1f, 0));
            character.Move(new Vector3(0, -0.01f, 0));
            // The lower bound lets the ledge hold the character once the platform has passed it;
            // the upper one allows little more than a skin above the higher of the two, so a hop
            // fails.
            Assert.InRange(character.Transform.Position.Y, MathF.Min(time, 1) - 0.02f, MathF.Max(time, 1) + Skin + 0.01f);
        });
    }

    /// <summary>The niche is too narrow for the character, and the door stands where it was closed.</summary>
    [Fact]
    public void A_door_that_was_closed_on_the_character_lets_it_out()
    {
        AddFloor();
        AddBox(new Vector3(0, 1.5f, 1.5f), new Vector3(6, 3, 1), "wall");
        CharacterController character = AddCharacter(new Vector3(0, 0, 0.5f));
        Action<Vector3> put = Mover(AddBox(new Vector3(0, 1.5f, -1), new Vector3(3, 3, 0.1f), "door"), isBody: false);
        Run(framesPerSecond: 60, seconds: 4, time =>
        {
            put(new Vector3(0, 1.5f, MathF.Min(time - 1, 0.7f)));
            float before = character.Transform.Position.Z;
            character.Move(new Vector3(0, -1f / 60, 0));
            Assert.InRange(character.Transform.Position.Z, before - 0.06f, 0.651f); // it leaps out no more than it is pushed in
        });
        // The closed door reaches from 0.65 to 0.75, which leaves 0.25 before the wall at 1. The
        // character therefore has to end on the near side, at 0.65 - 0.35 = 0.3 or less.
        Assert.True(character.Transform.Position.Z < 0.301f, $"still at {character.Transform.Position}");
    }

    [Fact]
    public void A_character_that_is_put_into_a_wall_comes_out_through_its_panels()
    {
        AddFloor();
        AddBox(new Vector3(0, 1.5f, 0), new Vector3(1, 3, 6), "wall");
        AddBox(new Vector3(0.55f, 0.5f, 0), new Vector3(0.1f, 1, 6), "panel");
        CharacterController character = AddCharacter(new Vector3(3, 0, 0));
        character.Transform.Position = new Vector3(0.1f, Skin, 0);
        for (int i = 0; i < 3; i++)
            character.Move(new Vector3(0, -0.01f, 0));
        // The panel sticks out to x = 0.6, so the first free place is 0.6 + 0.35 = 0.95. Leaving
        // the wall alone would end at 0.85, still inside the panel.
        AssertNear(new Vector3(0.95f, Skin, 0), character.Transform.Position, 0.01f);
    }

    [Fact]
    public void A_character_that_is_put_too_near_a_thin_wall_stays_on_its_side_whatever_stands_there()
    {
        AddFloor();
        AddBox(new Vector3(0, 1.5f, 0.05f), new Vector3(20, 3, 0.1f), "wall");
        AddBox(new Vector3(0.3f, 1.5f, 0), new Vector3(0.2f, 3, 0.9f), "pillar").Transform.EulerAngles = new Vector3(0, 30, 0);
        CharacterController character = AddCharacter(new Vector3(0, 0, -3));
        character.Radius = 0.5f;
        // The body now reaches to z = 0.35, past the wall's far side at 0.1, but its middle is
        // still before the wall, and that is the side it must return to.
        character.Transform.Position = new Vector3(0, Skin, -0.15f);
        character.Move(new Vector3(0, -0.01f, 0));
        AssertNear(new Vector3(-0.51f, Skin, -0.5f), character.Transform.Position, 0.02f);
    }

    private const float Height = 1.8f;

    private CharacterController AddCharacter(Vector3 feet)
    {
        var character = Add("character", feet + new Vector3(0, Skin, 0)).AddComponent<CharacterController>()!;
        (character.Radius, character.Height, character.Center) = (0.35f, Height, new Vector3(0, Height / 2, 0));
        // This short move lets the controller meet the ground before the test begins.
        character.Move(new Vector3(0, -0.01f, 0));
        return character;
    }

    private Collider AddWall(Vector3 position, Vector3 size, bool isMesh)
    {
        if (!isMesh)
            return AddBox(position, size);
        var mesh = Add("mesh", position).AddComponent<MeshCollider>()!;
        mesh.SharedMesh = PrimitiveMeshes.Get(PrimitiveKind.Cube);
        mesh.Transform.LocalScale = size;
        return mesh;
    }

    /// <summary>What puts a collider somewhere in each frame: as a kinematic body or by its transform.</summary>
    private static Action<Vector3> Mover(Collider collider, bool isBody)
    {
        if (!isBody)
            return place => collider.Transform.Position = place;
        var body = collider.GameObject.AddComponent<Rigidbody>()!;
        // A body that is not kinematic would fall and be pushed about between the places it is
        // given.
        body.IsKinematic = true;
        return body.MovePosition;
    }

    /// <summary>Squeezed to a wall and released, it slides out for some steps.</summary>
    [Fact]
    public void A_script_that_makes_the_steps_itself_moves_a_character_alike_with_any_number_in_a_frame()
    {
        AddFloor();
        // When the wall is down its face is at z = 0.5, and the press stops with its face at 0.2,
        // which leaves 0.3 for a diameter of 0.7.
        BoxCollider wall = AddBox(new Vector3(0, 9, 1), new Vector3(3, 3, 1), "wall"), press = AddBox(new Vector3(0, 1, -2), new Vector3(1, 2, 1), "press");
        Engine.Physics.SimulationMode = SimulationMode.Script;
        try
        {
            Vector3[] ends = [.. new[] { 1, 3, 10 }.Select(Squeeze)];
            // The wall had kept it at 0.15 or less and it is free at 0.55, so six steps after the
            // release it must still be between the two.
            Assert.InRange(ends[0].Z, 0.2f, 0.5f); // on its way out
            Assert.All(ends, end => Assert.Equal(ends[0], end));

            CharacterController left = AddCharacter(default); // in the press, by a script that makes no more steps
            press.Transform.Position = new Vector3(0, 1, -0.3f);
            for (int frame = 0; frame < 200; frame++)
            {
                MainLoop.RunFrame(1 / 60f);
                left.Move(new Vector3(0, -0.01f, 0));
            }
            AssertNear(0.55f, left.Transform.Position.Z, 0.01f);
        }
        finally
        {
            // The mode is global and would reach into other tests, so it is set back even after a
            // failed assertion.
            Engine.Physics.SimulationMode = SimulationMode.FixedUpdate;
        }

        Vector3 Squeeze(int stepsInFrame)
        {
            CharacterController character = AddCharacter(default);
            // The wall lifts after 60 steps, a multiple of 1, 3 and 10, so the release falls on
            // the start of a frame in each run.
            for (int step = 0; step < 66; step++)
            {
                if (step % stepsInFrame == 0)
                    MainLoop.RunFrame(stepsInFrame / 60f);
                wall.Transform.Position = new Vector3(0, step < 60 ? 1.5f : 9, 1);
                press.Transform.Position = new Vector3(0, 1, MathF.Min(step / 30f - 2, -0.3f));
                character.Move(new Vector3(0, -0.01f, 0));
                Scene.Simulate(1 / 60f);
            }
            Vector3 end = character.Transform.Position;
            // The next run must begin with the same scene, since the ends are compared for
            // equality.
            EngineObject.DestroyImmediate(character.GameObject);
            press.Transform.Position = new Vector3(0, 1, -2);
            return end;
        }
    }

    private static void Run(int framesPerSecond, float seconds, Action<float> tick)
    {
        // Counting from 1 gives the last tick the full time. The frame runs before its tick, so
        // the steps in it see what the tick before has set.
        for (int frame = 1; frame <= seconds * framesPerSecond; frame++)
        {
            MainLoop.RunFrame(1f / framesPerSecond);
            tick((float)frame / framesPerSecond);
        }
    }
}
