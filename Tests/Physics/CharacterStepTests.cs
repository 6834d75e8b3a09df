/*
 * Walks a CharacterController against stairs, kerbs, fences and walls and checks what its step
 * offset lets it mount. A test builds the obstacle, places the character one metre before z = 0
 * with AddCharacter and lets Walk call Move once a frame. Walk runs neither the main loop nor a
 * physics step, so Move alone has to do the work. AddFlight builds the same staircase in four
 * ways, which must be climbed alike. Positions are those of the character's middle, one metre
 * above its feet.
 */
using System.Numerics;
using Engine;
using Xunit;

namespace Tests.Physics;

/// <summary>What a walking character gets over, and what not. Everything begins at z = 0 and rises along z.</summary>
public sealed class CharacterStepTests : PhysicsTest
{
    private const float Skin = 0.08f;

    public enum Build { Boxes, BoxesSideBySide, Slabs, Mesh }

    [Theory]
    [InlineData(Build.Boxes)]
    [InlineData(Build.BoxesSideBySide)]
    [InlineData(Build.Slabs)]
    [InlineData(Build.Mesh)]
    public void Climbs_every_flight_at_full_speed_and_not_the_wall_at_its_end(Build build)
    {
        const int steps = 5;
        var random = new Random(39);
        float Between(float least, float most) => least + (most - least) * random.NextSingle();

        for (int flight = 0; flight < 40; flight++)
        {
            Transform place = Add("flight", default).Transform;
            // The rise stays below the step offset, while a tread may be shorter than the radius,
            // so the character can touch several steps at once.
            float radius = Between(0.2f, 0.7f), offset = Between(0.3f, 0.6f), rise = offset * Between(0.5f, 0.99f), tread = Between(0.25f, 0.4f);
            // With radius 0.3, rise 0.4 and tread 0.3 the top is at 2 and the end wall at 5 * 0.3
            // + 0.3 + 0.08 = 1.88. That wall exceeds the step offset by 0.03 and so must stop the
            // character.
            float top = steps * rise, landing = steps * tread + radius + Skin;
            List<Vector2> edges = [new(0, -5), .. Enumerable.Range(0, steps).Select(i => new Vector2((i + 1) * rise, i * tread)),
                new(top + offset + 0.03f, landing)];
            AddFlight(place, build, edges);
            CharacterController character = AddCharacter(radius, offset);
            character.Transform.SetParent(place);
            // The place turns only when everything hangs below it, so steps and character keep
            // their local positions, in which the end is judged.
            place.EulerAngles = new Vector3(0, Between(0, 360), 0);

            float speed = Between(1, 9), heading = flight % 2 * Between(-1, 1);
            int rate = new[] { 20, 30, 60, 120, 200 }[flight % 5];
            Walk(character, place.TransformDirection(new Vector3(MathF.Sin(heading), 0, MathF.Cos(heading)) * speed), rate,
                seconds: (landing + 1) / (speed * MathF.Cos(heading)) + 0.2f);
            Vector3 end = character.Transform.LocalPosition;
            Assert.True(MathF.Abs(end.Y - 1 - Skin - top) < Skin && end.Z > landing - radius - 2 * Skin && end.Z < landing,
                $"flight {flight} leads to height {top} and up to {landing}; the character ended at {end}");
            EngineObject.DestroyImmediate(place.GameObject);
        }
    }

    [Theory]
    [InlineData(0, 0.5f)]
    [InlineData(1.5f, 0.5f)]
    [InlineData(3, 0.3f)]
    public void Mounts_a_kerb_in_the_shortest_strides(float along, float across)
    {
        AddFloor();
        AddBox(new Vector3(0, 0.1f, 5), new Vector3(100, 0.2f, 10));
        CharacterController character = AddCharacter(radius: 0.3f);
        Walk(character, new Vector3(along, 0, across), rate: 200, seconds: 5);
        AssertNear(new Vector3(5 * along, 1.2f + Skin / 2, 5 * across - 1), character.Transform.Position, 0.05f);
    }

    [Fact]
    public void Does_not_hop_onto_a_kerb_however_wide_its_skin()
    {
        AddFloor();
        AddBox(new Vector3(0, 0.075f, 5), new Vector3(10, 0.15f, 10));
        CharacterController character = AddCharacter(radius: 0.15f);
        character.SkinWidth = 0.16f;
        for (int frame = 0; frame < 60; frame++)
        {
            // Each call walks one frame with a fresh velocity, so no falling speed builds up. The
            // end height is 1 + 0.15 + 0.16 = 1.31, and no frame may go noticeably above it.
            Walk(character, new Vector3(0, 0, 3), rate: 60, seconds: 1 / 60f);
            Assert.True(character.Transform.Position.Y < 1.311f);
        }
        AssertNear(1.31f, character.Transform.Position.Y);
    }

    /// <summary>The front leans back by a run; without one it is upright.</summary>
    [Theory]
    [InlineData(0.5f, 0, 0.05f, 0, true)]
    [InlineData(0.5f, 0, 0.15f, 0, false)]
    [InlineData(0.6f, 0, 0.1f, 0, false)]
    [InlineData(1.5f, 0.3f, 0.29f, 0, true)]
    [InlineData(1.5f, 0.3f, 0.35f, 0, false)]
    [InlineData(0.2f, 0.4f, 0.38f, 0.2f, true)]
    [InlineData(0.2f, 0.4f, 0.45f, 0.2f, false)]
    public void The_height_of_a_kerb_decides_whatever_the_radius_and_the_front(float radius, float offset, float height, float run, bool isMounted)
    {
        AddFloor();
        var kerb = new Mesh();
        kerb.SetVertices([new(-5, 0, 1), new(5, 0, 1), new(-5, height, 1 + run), new(5, height, 1 + run), new(-5, height, 9), new(5, height, 9)]);
        kerb.SetIndices([0, 2, 3, 0, 3, 1, 2, 4, 5, 2, 5, 3]);
        Add("kerb", default).AddComponent<MeshCollider>()!.SharedMesh = kerb;
        CharacterController character = AddCharacter(radius, offset);
        // A radius of 1.5 makes the capsule a ball that would reach 0.5 into the floor; raising
        // the centre by radius - 1 keeps its lowest point one metre below the transform.
        character.Center = new Vector3(0, MathF.Max(radius - 1, 0), 0);
        Walk(character, new Vector3(0, 0, 2), rate: 120, seconds: 2);
        Assert.Equal(isMounted, character.Transform.Position.Z > 1 + run);
    }

    [Fact]
    public void Does_not_leap_over_a_fence_in_a_long_frame()
    {
        AddFloor();
        AddBox(new Vector3(0, 0.2f, 0), new Vector3(10, 0.4f, 0.05f));
        CharacterController character = AddCharacter(radius: 0.3f);
        // One frame is 2 m long and would end at z = 1, beyond the fence, so the way between has
        // to be tested too. The fence is 0.1 higher than the step offset.
        Walk(character, new Vector3(0, 0, 10), rate: 5, seconds: 1);
        Assert.True(character.Transform.Position.Z < 0);
    }

    [Fact]
    public void A_wall_is_no_slope_whatever_the_limit()
    {
        AddFloor();
        AddBox(new Vector3(0, 1, 0.5f), new Vector3(10, 2, 1));
        CharacterController character = AddCharacter(radius: 0.5f);
        // At 90 degrees an upright face would pass as walkable if its angle alone decided.
        character.SlopeLimit = 90;
        Walk(character, new Vector3(0, 0, 2), rate: 60, seconds: 1);
        AssertNear(new Vector3(0, 1.08f, -0.58f), character.Transform.Position, 0.01f);
    }

    [Fact]
    public void Steps_over_the_threshold_of_a_low_door()
    {
        AddFloor();
        AddBox(new Vector3(0, 0.1f, 0.1f), new Vector3(10, 0.2f, 0.2f), "threshold");
        // The lintel begins at 2.4: the character fits below it, but raising it by the whole
        // offset of 0.5 would push its head in.
        AddBox(new Vector3(0, 2.9f, 0.1f), new Vector3(10, 1, 0.2f), "lintel");
        CharacterController character = AddCharacter(radius: 0.3f, offset: 0.5f);
        Walk(character, new Vector3(0, 0, 2), rate: 60, seconds: 1.5f);
        Assert.True(character.Transform.Position.Z > 1.5f);
    }

    [Fact]
    public void Mounts_a_step_while_it_leans_on_a_parapet()
    {
        AddFloor();
        AddBox(new Vector3(0, 0.125f, 5), new Vector3(10, 0.25f, 10));
        AddBox(new Vector3(1.1f, 0.3f, 0), new Vector3(1, 0.6f, 20), "parapet");
        CharacterController character = AddCharacter(radius: 0.5f);
        Walk(character, new Vector3(2, 0, 2), rate: 60, seconds: 1.5f);
        // Leaning on the parapet may cost the sideways speed only: 1.5 s at 2 m/s from z = -1
        // still end at 2.
        AssertNear(new Vector3(0.05f, 1.33f, 2), character.Transform.Position, 0.1f);
    }

    /// <summary>Two metres high, and one metre before the start.</summary>
    private CharacterController AddCharacter(float radius, float offset = 0.3f)
    {
        var character = Add("character", new Vector3(0, 1 + Skin, -1)).AddComponent<CharacterController>()!;
        character.Radius = radius;
        character.StepOffset = offset;
        return character;
    }

    private static void Walk(CharacterController character, Vector3 velocity, int rate, float seconds)
    {
        for (int frame = 0; frame < seconds * rate; frame++)
        {
            // On the ground the falling speed starts again at 0 but gets one frame of gravity,
            // which presses the character down so that it stays grounded. In the air it adds up.
            velocity.Y = (character.IsGrounded ? 0 : velocity.Y) - 9.81f / rate;
            character.Move(velocity / rate);
        }
    }

    /// <summary>The edges are given as height and z, the floor's first.</summary>
    private void AddFlight(Transform place, Build build, List<Vector2> edges)
    {
        var vertices = new List<Vector3>();
        var indices = new List<int>();
        for (int i = 0; i < edges.Count; i++)
        {
            (float height, float front) = (edges[i].X, edges[i].Y);
            // Each level reaches to the front of the next, and the last, the end wall, gets 5 m.
            float back = i + 1 < edges.Count ? edges[i + 1].Y : front + 5;
            if (build == Build.Mesh)
            {
                foreach (float z in new[] { front, back })
                    vertices.AddRange([new(-20, height, z), new(0, height, z), new(20, height, z)]);
                continue;
            }
            // Only the lower treads become slabs, with 0.06 open behind each; floor, landing and
            // end wall stay solid.
            bool isSlab = build == Build.Slabs && i > 0 && i < edges.Count - 2;
            var size = new Vector3(40, isSlab ? 0.04f : 1, back - front - (isSlab ? 0.06f : 0));
            foreach (float x in build == Build.BoxesSideBySide ? new[] { -20f, 20 } : [0])
                AddBox(new Vector3(x, height - size.Y / 2, front + size.Z / 2), size).Transform.SetParent(place);
        }
        if (build != Build.Mesh)
            return;
        for (int first = 0; first < vertices.Count - 3; first++)
        {
            // Each level has a front and a back row of three vertices. Joining each row to the
            // next gives treads and risers in turn: 3, 6, 7 and 3, 7, 4 rise from the floor's back
            // to the first step's front. The third vertex in a row starts no square.
            if (first % 3 != 2)
                indices.AddRange([first, first + 3, first + 4, first, first + 4, first + 1]);
        }
        var mesh = new Mesh();
        mesh.SetVertices([.. vertices]);
        mesh.SetIndices([.. indices]);
        place.GameObject.AddComponent<MeshCollider>()!.SharedMesh = mesh;
    }
}
