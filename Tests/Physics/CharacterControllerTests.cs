/*
 * Drives a CharacterController over floors, slopes, stairs, edges and moving lifts, and checks its
 * position, collision flags and grounding. AddCharacter sets the stage after the ground has been
 * built; its 1.08 is half the height plus 0.08 of skin, and the same skin with the radius 0.5
 * gives the 0.58 kept from walls. Tests of Move work out each frame's distance themselves, while
 * tests of SimpleMove run the main loop so that time passes and gravity acts. Many check in every
 * frame, because a single frame in the air is the failure they look for.
 */
using System.Numerics;
using Engine;
using Xunit;

namespace Tests.Physics;

public sealed class CharacterControllerTests : PhysicsTest
{
    /// <summary>
    /// Records a hit before passing it to Heard, so the list is complete even when the callback
    /// destroys the character.
    /// </summary>
    private sealed class HitListener : ContactListener
    {
        public List<ControllerHit> Hits = [];
        public Action<ControllerHit>? Heard;

        protected override void OnControllerHit(ControllerHit hit)
        {
            Hits.Add(hit);
            Heard?.Invoke(hit);
        }
    }

    /// <summary>Two metres high, with its feet at height 0 (and the skin below them).</summary>
    private CharacterController AddCharacter(Vector3 feet)
    {
        var character = Add("character", feet + new Vector3(0, 1.08f, 0)).AddComponent<CharacterController>()!;
        // Touches the ground, so that a test begins grounded if there is any within reach; without
        // ground the character just ends 0.1 lower.
        character.Move(new Vector3(0, -0.1f, 0));
        return character;
    }

    /// <summary>Walks two metres along x within a second, with gravity, towards something that begins at x = 1.</summary>
    [Theory]
    [InlineData("nothing", 2, 0)]
    [InlineData("step 0.25", 2, 0.25f)]
    [InlineData("step 0.5", 0.42f, 0)] // the wall, less radius and skin
    [InlineData("slope 30", 2, 0.66f)] // tan 30, and what the round end stands off
    [InlineData("slope 60", 0.6f, 0)]
    [InlineData("stairs", 2, 0.77f)] // the round end rests on the edge of the next one
    public void Walks_up_what_is_low_or_flat_enough(string obstacle, float x, float height)
    {
        AddFloor();
        string[] words = obstacle.Split(' ');
        if (words[0] == "step")
        {
            float top = float.Parse(words[1]);
            // Ten wide around x = 6, so the near face stands at x = 1; half the height as the
            // middle puts the top at the wanted height.
            AddBox(new Vector3(6, top / 2, 0), new Vector3(10, top, 10));
        }
        else if (words[0] == "stairs")
        {
            // Step i begins at x = 1 + 0.4i with its top at 0.2(i + 1). At x = 2 the character is
            // over the top at 0.6, but the edge at x = 2.2 and height 0.8 holds its round end at
            // about 0.76.
            for (int i = 0; i < 10; i++)
                AddBox(new Vector3(6 + i * 0.4f, 0.1f + i * 0.2f, 0), new Vector3(10, 0.2f, 10));
        }
        else if (words[0] == "slope")
        {
            float angle = float.Parse(words[1]);
            BoxCollider slope = AddBox(new Vector3(1, 0, 0), new Vector3(20, 2, 10));
            // Moves the top face into the pivot, so the turn below tilts the surface about x = 1
            // at height 0 instead of lifting it.
            slope.Center = new Vector3(0, -1, 0);
            slope.Transform.EulerAngles = new Vector3(0, 0, angle);
        }

        CharacterController character = AddCharacter(Vector3.Zero);
        CollisionFlags touched = CollisionFlags.None;
        for (int i = 0; i < 50; i++)
        {
            // Fifty moves of 0.04 make the two metres. The downward part keeps pressing the
            // character to the ground, and the flags are gathered over the whole walk.
            touched |= character.Move(new Vector3(0.04f, -0.02f, 0));
            Assert.True(character.IsGrounded, $"in the air after {i} moves");
        }
        AssertNear(x, character.Transform.Position.X, 0.1f);
        AssertNear(height, character.Transform.Position.Y - 1.08f, 0.12f);
        // Sides must be reported exactly when something stopped the walk: climbing a low step or
        // the stairs doesn't count as touching a wall.
        Assert.Equal(x < 2, (touched & CollisionFlags.Sides) != 0);

        float walked = character.Transform.Position.Y;
        character.Transform.Position += Vector3.UnitY;
        character.Move(new Vector3(0, -2, 0));
        AssertNear(walked, character.Transform.Position.Y); // as high as if it had fallen there
    }

    [Fact]
    public void Slides_along_walls_and_stops_in_corners()
    {
        AddFloor();
        AddBox(new Vector3(2, 1, 0), new Vector3(1, 4, 20), "wall");
        CharacterController character = AddCharacter(Vector3.Zero);
        for (int i = 0; i < 60; i++)
            character.Move(new Vector3(0.05f, -0.01f, 0.05f));
        // The wall's face is at 1.5, less 0.58. Along z nothing is lost: 60 moves of 0.05 give the
        // full 3 metres.
        AssertNear(0.92f, character.Transform.Position.X, 0.02f);
        AssertNear(3, character.Transform.Position.Z, 0.1f);

        AddBox(new Vector3(0, 1, 5), new Vector3(20, 4, 1), "end");
        for (int i = 0; i < 60; i++)
            character.Move(new Vector3(0.05f, -0.01f, 0.05f));
        // The end wall's face at 4.5 less 0.58 gives 3.92. Height is left out of the comparison.
        AssertNear(new Vector3(0.92f, 0, 3.92f), character.Transform.Position with { Y = 0 }, 0.03f);

        AddBox(new Vector3(0, 3.2f, 0), new Vector3(20, 1, 20), "ceiling");
        // The underside at 2.7 less 1.08 gives 1.62. Only Above may be answered, although the
        // character stands in a corner.
        Assert.Equal(CollisionFlags.Above, character.Move(new Vector3(0, 2, 0)));
        AssertNear(1.62f, character.Transform.Position.Y, 0.01f);
    }

    [Fact]
    public void Answers_its_own_flags_whatever_the_hit_callbacks_do()
    {
        Collider floor = AddFloor();
        Collider wall = AddBox(new Vector3(1.2f, 1, 0), new Vector3(1, 4, 20), "wall");
        CharacterController character = AddCharacter(Vector3.Zero);
        var listener = character.GameObject.AddComponent<HitListener>()!;
        // The wall is hit first, and the nested Move must not overwrite the flags of the outer
        // one. The floor then destroys the character while the outer Move is still running, which
        // must nevertheless return both flags.
        listener.Heard = hit =>
        {
            if (ReferenceEquals(hit.Collider, wall))
                character.Move(new Vector3(-0.1f, 0, 0)); // a move within the move, which touches nothing
            else
                EngineObject.DestroyImmediate(character.GameObject);
        };
        Assert.Equal(CollisionFlags.Sides | CollisionFlags.Below, character.Move(new Vector3(1, -0.1f, 0)));
        // The reference itself is still set; the engine's own equality reports a destroyed object
        // as null, which is why the callback compares colliders by reference.
        Assert.True(character == null);
        Assert.Equal([wall, floor], listener.Hits.Select(h => h.Collider));
        // The normal points from the wall to the character. The expected direction has no downward
        // part, although the requested move did.
        AssertNear(-Vector3.UnitX, listener.Hits[0].Normal);
        AssertNear(Vector3.UnitX, listener.Hits[0].MoveDirection);
    }

    [Fact]
    public void Leaves_what_it_stands_in_and_falls_by_itself()
    {
        AddFloor();
        CharacterController character = AddCharacter(Vector3.Zero);
        // The middle is at 0.5 where standing needs 1.08, so the shape is half a metre deep in the
        // floor. The next small sideways move must lift it to 1, its half height without the skin.
        character.Transform.Position = new Vector3(0, 0.5f, 0);
        character.Move(new Vector3(0.01f, 0, 0));
        AssertNear(1, character.Transform.Position.Y, 0.01f);

        character.Transform.Position = new Vector3(0, 3, 0);
        for (int i = 0; i < 20; i++)
        {
            MainLoop.RunFrame(0.05f);
            // SimpleMove takes a speed: 20 frames of 0.05 at 1 m/s give one metre along x, and the
            // 50 upwards must be ignored. The arguments run from left to right, so IsGrounded is
            // read after the move.
            Assert.Equal(character.SimpleMove(new Vector3(1, 50, 0)), character.IsGrounded);
        }
        Assert.True(character.IsGrounded);
        AssertNear(new Vector3(1, 1.08f, 0), character.Transform.Position, 0.02f);
        AssertNear(1, character.Velocity.X);
    }

    [Theory]
    [InlineData(20, 0.001f)]
    [InlineData(200, 0.001f)]
    [InlineData(2000, 0.001f)]
    [InlineData(2000, 0)]
    public void A_standing_character_is_grounded_in_every_frame_until_the_ground_goes(int framesPerSecond, float leastMove)
    {
        BoxCollider floor = AddFloor();
        CharacterController character = AddCharacter(Vector3.Zero);
        // At 2000 frames per second gravity asks for only about 0.0000025 metres in the first
        // frame, far below 0.001, and such a short move must still find the ground.
        character.MinMoveDistance = leastMove;
        for (int frame = 0; frame < 20; frame++)
        {
            MainLoop.RunFrame(1f / framesPerSecond);
            Assert.True(character.SimpleMove(Vector3.Zero));
        }
        // No frame runs in between: the very next call must notice that the floor is gone.
        floor.Enabled = false;
        Assert.False(character.SimpleMove(Vector3.Zero));
    }

    [Theory]
    [InlineData(20)]
    [InlineData(120)]
    [InlineData(200)]
    public void A_lift_carries_a_standing_character_up_and_down_and_a_wall_pushes_it(int framesPerSecond)
    {
        BoxCollider lift = AddBox(new Vector3(0, -0.1f, 0), new Vector3(10, 0.2f, 10), "lift");
        BoxCollider wall = AddBox(new Vector3(-1, 0, 0), new Vector3(0.2f, 20, 10), "wall");
        CharacterController character = AddCharacter(Vector3.Zero);
        for (int frame = 0; frame < 2 * framesPerSecond; frame++)
        {
            MainLoop.RunFrame(1f / framesPerSecond);
            // Lift and wall are moved through their transforms after the frame has run, so the
            // character must find them where they are now.
            lift.Transform.Position += Vector3.UnitY / framesPerSecond;
            wall.Transform.Position += Vector3.UnitX / framesPerSecond;
            Assert.True(character.SimpleMove(Vector3.Zero));
        }
        // Two seconds at 1 m/s raise 1.08 to 3.08. The wall ends at x = 1, and its half thickness
        // 0.1 and the radius 0.5 give 1.6, without the skin.
        AssertNear(new Vector3(1.6f, 3.08f, 0), character.Transform.Position, 0.01f);
        for (int frame = 0; frame < framesPerSecond; frame++)
        {
            MainLoop.RunFrame(1f / framesPerSecond);
            lift.Transform.Position -= Vector3.UnitY / framesPerSecond;
            Assert.True(character.SimpleMove(Vector3.Zero));
            // The lift's half thickness 0.1 and 1.08 make 1.18. Gravity alone can't keep up at
            // first: at 20 frames per second it gives about 0.025 in a frame, while the lift sinks
            // 0.05.
            AssertNear(lift.Transform.Position.Y + 1.18f, character.Transform.Position.Y);
        }
    }

    [Fact]
    public void Between_faces_too_steep_to_stand_on_it_does_not_rise()
    {
        AddBox(new Vector3(0.61f, 0.72f, -0.96f), new Vector3(0.42f, 0.125f, 1.15f)).Transform.EulerAngles = new Vector3(288, 104, 0);
        AddBox(new Vector3(0.06f, 1.41f, 0.15f), new Vector3(0.39f, 1.72f, 0.135f)).Transform.EulerAngles = new Vector3(100, 48, 0);
        CharacterController character = AddCharacter(new Vector3(5, 0, 0));
        // Set in empty space, before the character is put between the two boxes.
        character.Radius = 0.508f;
        character.Transform.Position = new Vector3(0.652f, 1.55f, -0.2625f);
        for (int frame = 0; frame < 200; frame++)
        {
            character.Move(new Vector3(0, -0.01f, 0));
            // It starts at 1.55, so the limit allows 0.06 in all. Being pushed from one face into
            // the other must not gain height: even 0.0004 in each of the 200 moves would exceed
            // it.
            Assert.True(character.IsGrounded && character.Transform.Position.Y < 1.61f, $"at {character.Transform.Position} after {frame} moves");
        }
    }

    /// <summary>With one move in each frame, or with one to walk and another to fall.</summary>
    [Theory]
    [InlineData(60, false)]
    [InlineData(60, true)]
    [InlineData(200, true)]
    public void Keeps_its_feet_on_a_sloping_lift_that_goes_down_while_it_walks_downhill(int framesPerSecond, bool inTwoMoves)
    {
        BoxCollider lift = AddBox(default, new Vector3(40, 2, 10));
        lift.Center = -Vector3.UnitY;
        lift.Transform.EulerAngles = new Vector3(0, 0, -30);
        // On a slope of 30 degrees the round end holds the feet 0.58 × (1 / cos 30° - 1), about
        // 0.09, above the surface below the middle, hence the start at 0.1.
        CharacterController character = AddCharacter(new Vector3(0, 0.1f, 0));
        for (int frame = 0; frame < 2 * framesPerSecond; frame++)
        {
            lift.Transform.Position -= Vector3.UnitY / framesPerSecond;
            // The fall is a single frame's gravity, never built up. At 60 frames per second that
            // is 0.003 metres, while slope and lift together drop the ground by 0.045, so the
            // character must follow it by itself.
            Vector3 side = new Vector3(3, 0, 0) / framesPerSecond, fall = new Vector3(0, -9.81f, 0) / framesPerSecond / framesPerSecond;
            if (inTwoMoves)
                character.Move(side);
            character.Move(inTwoMoves ? fall : side + fall);
            Assert.True(character.IsGrounded, $"in the air after {frame} frames");
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void After_a_deep_fall_it_begins_anew_where_it_is_put(bool isSwitchedOff)
    {
        AddFloor();
        CharacterController character = AddCharacter(new Vector3(200, 60, 0));
        // After three seconds it has fallen some 44 of its 60 metres and is still in the air, at
        // about 29 m/s.
        for (int frame = 0; frame < 180; frame++)
            Fall();
        // Either switches the character off while it is moved or leaves it active; in the latter
        // case the call two lines on changes nothing. Both ways must forget the speed of the fall.
        character.GameObject.SetActive(!isSwitchedOff);
        character.Transform.Position = new Vector3(0, 6.08f, 0);
        character.GameObject.SetActive(true);
        // Counts the frame that lands as well, whose Fall ends the loop without adding to it.
        int frames = 1;
        while (!Fall())
            frames++;
        // The feet start 5 metres up, which takes about 1.01 seconds from rest. With the old speed
        // it would land after about 0.17.
        AssertNear(MathF.Sqrt(2 * 5 / 9.81f), frames / 60f, 0.05f);

        bool Fall()
        {
            MainLoop.RunFrame(1 / 60f);
            return character.SimpleMove(Vector3.Zero);
        }
    }

    /// <summary>Its height may say less than its shape.</summary>
    [Theory]
    [InlineData(2, 1)]
    [InlineData(0, 1)]
    [InlineData(0.02f, 100)]
    public void Small_corrections_of_its_place_do_not_hold_up_a_fall(float height, float scale)
    {
        CharacterController character = AddCharacter(new Vector3(0, 50, 0));
        // Dividing the radius by the scale keeps it at 0.5 in the world; in the last case the
        // height 0.02 becomes 2 metres there.
        character.Transform.LocalScale = new Vector3(scale);
        (character.Height, character.Radius) = (height, 0.5f / scale);
        float start = character.Transform.Position.Y;
        for (int frame = 0; frame < 60; frame++)
        {
            // Moved by hand by 0.05 in every frame: unlike a new placement, this must not set the
            // speed of the fall back to zero.
            character.Transform.Position += new Vector3(0.05f, 0, 0);
            MainLoop.RunFrame(1 / 60f);
            character.SimpleMove(Vector3.Zero);
        }
        // One second of free fall is 4.9 metres; adding the speed frame by frame gives about 0.08
        // more, which the tolerance covers.
        AssertNear(9.81f / 2, start - character.Transform.Position.Y, 0.1f);
    }

    /// <summary>Slower than it falls, it would touch the edge again on its way down. In front of the last one the ground is a step lower.</summary>
    [Theory]
    [InlineData(20, 0.8f, 20, false)]
    [InlineData(60, 0.3f, 20, false)]
    [InlineData(60, 0.3f, 20, true)]
    [InlineData(200, 0.3f, 20, false)]
    [InlineData(60, 0.3f, 0.2f, false)]
    public void Leaves_an_edge_only_once_however_slowly_it_walks(int framesPerSecond, float speed, float drop, bool inTwoMoves)
    {
        // The ledge ends at x = 0 with its top at height 0, and the ground below lies at -drop.
        AddBox(new Vector3(-5, -1, 0), new Vector3(10, 2, 10));
        AddBox(new Vector3(0, -drop - 1, 0), new Vector3(20, 2, 10));
        CharacterController character = AddCharacter(new Vector3(-0.2f, 0, 0));
        float fall = 0;
        int leaves = 0;
        while (character.Transform.Position.X < 1)
        {
            bool wasGrounded = character.IsGrounded;
            // The test keeps the falling speed as a game would: from zero while grounded, growing
            // in the air. Touching the edge again would thus restart the fall.
            fall = (wasGrounded ? 0 : fall) + 9.81f / framesPerSecond;
            if (inTwoMoves)
                character.Move(new Vector3(speed, 0, 0) / framesPerSecond);
            character.Move(new Vector3(inTwoMoves ? 0 : speed, -fall, 0) / framesPerSecond);
            // Only the change from grounded to airborne between whole frames counts, so landing on
            // the lower ground adds nothing.
            leaves += wasGrounded && !character.IsGrounded ? 1 : 0;
        }
        Assert.Equal(1, leaves);
    }

    /// <summary>It has its middle beyond the edge, and sinks a little.</summary>
    [Theory]
    [InlineData(60)]
    [InlineData(200)]
    public void Who_stops_on_an_edge_stays_there(int framesPerSecond)
    {
        AddBox(new Vector3(-5, -1, 0), new Vector3(10, 2, 10));
        CharacterController character = AddCharacter(new Vector3(-0.2f, 0, 0));
        float fall = 0;
        for (int frame = 0; frame < 2 * framesPerSecond; frame++)
        {
            fall = (character.IsGrounded ? 0 : fall) + 9.81f / framesPerSecond;
            // Walks until its middle is about 0.4 beyond the edge, still within reach of the round
            // end, and then only falls.
            float speed = character.Transform.Position.X < 0.39f ? 1 : 0;
            character.Move(new Vector3(speed, -fall, 0) / framesPerSecond);
        }
        Assert.True(character.IsGrounded);
        // Resting on the edge with 0.58 of radius and skin, it sinks by about 0.16 to 0.92, which
        // the tolerance allows.
        AssertNear(new Vector3(0.4f, 1, 0), character.Transform.Position, 0.1f);
    }

    /// <summary>The round end rolls over the edge, and only where it is steeper than the slope limit does the fall begin.</summary>
    [Theory]
    [InlineData(20, 1)]
    [InlineData(60, 2)]
    [InlineData(200, 1)]
    public void Leaves_an_edge_in_one_go(int framesPerSecond, float speed)
    {
        AddBox(new Vector3(-5, -1, 0), new Vector3(10, 2, 10));
        CharacterController character = AddCharacter(new Vector3(-0.2f, 0, 0));
        // Whatever the speed, this covers half a metre, from x = -0.2 to 0.3. The middle passes
        // the edge at 0, yet the round end must stay grounded all the way.
        for (int frame = 0; frame < 0.5f / speed * framesPerSecond; frame++)
        {
            character.Move(new Vector3(speed, -9.81f / framesPerSecond, 0) / framesPerSecond);
            Assert.True(character.IsGrounded, $"in the air at {character.Transform.Position}");
        }
    }
}
