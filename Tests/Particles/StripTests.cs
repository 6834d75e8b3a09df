/*
 * Checks the meshes that line and trail renderers build, mainly by area. AreasOf draws a strip
 * from the front and gives the signed area of each triangle, so for a strip 1 wide the sum is its
 * visible length, and gaps, streaks and folds show up as numbers. Move carries the trail along X
 * at a constant speed, frame by frame; between such runs the tests switch the emission, jump or
 * rest.
 */
using System.Numerics;
using Engine;
using Tests.Harness;
using Xunit;

namespace Tests.Particles;

public sealed class StripTests : ScriptTest
{
    private readonly LineRenderer _line = new GameObject("line").AddComponent<LineRenderer>()!;
    private readonly TrailRenderer _trail = new GameObject("trail").AddComponent<TrailRenderer>()!;

    /// <summary>Two sides of a square of 10, 2 wide. A triangle that is folded over would count against the others.</summary>
    [Theory]
    [InlineData(1, 0, 0, false, 40)]
    [InlineData(1, 16, 0, false, 39 + MathF.PI / 4)]
    [InlineData(-1, 16, 0, false, 39 + MathF.PI / 4)]
    [InlineData(1, 0, int.MaxValue, false, 40 + MathF.PI)]
    [InlineData(1, -5, 0, true, 80)]
    [InlineData(-1, 16, 16, true, 76 + MathF.PI)]
    public void A_line_covers_its_area_with_front_faces(float turn, int corners, int caps, bool loop, float area)
    {
        // The doubled corner and the point of NaN have to be passed over: the expected areas are
        // those of the plain square. An open line leaves out the last corner and so has two sides.
        Vector3[] square = [Vector3.Zero, new(10, 0, 0), new(10, 0, 0), new(float.NaN), new(10, 10 * turn, 0), new(0, 10 * turn, 0)];
        _line.Positions = loop ? square : square[..^1];
        (_line.WidthMultiplier, _line.CornerVertices, _line.CapVertices, _line.Loop) = (2, corners, caps, loop);
        float[] areas = AreasOf(_line);
        // Two sides of 10 by 2 give 40 with a sharp corner. A round one replaces the outer 1 by 1
        // square with a quarter disc, 40 - 1 + π/4; two round caps add a disc of radius 1; the
        // loop loses 4 · (1 - π/4) from 80. A count of -5 must act like 0, and int.MaxValue must
        // still give a round cap.
        Assert.Equal(area, areas.Sum(), 0.02);
        Assert.True(areas.Min() > -1e-4f);
        Assert.All(_line.DrawnMesh.Vertices.ToArray(), vertex => Assert.True(_line.Bounds.Contains(vertex)));
    }

    [Theory]
    [InlineData(LineTextureMode.Stretch, 0.25f, 1)]
    [InlineData(LineTextureMode.Tile, 2, 8)]
    [InlineData(LineTextureMode.DistributePerSegment, 0.5f, 1)]
    [InlineData(LineTextureMode.RepeatPerSegment, 1, 2)]
    public void Texture_width_and_colour_run_along_the_line(LineTextureMode mode, float atSecond, float atLast)
    {
        _line.Positions = [Vector3.Zero, new(1, 0, 0), new(4, 0, 0)];
        _line.Transform.LocalScale = new Vector3(2);
        (_line.UseWorldSpace, _line.TextureMode, _line.TextureScale) = (false, mode, new Vector2(3, 1));
        (_line.WidthMultiplier, _line.StartWidth, _line.EndWidth, _line.EndColor) = (0, 0.4f, 0.8f, new Color(0.2f, 1, 1));
        Mesh mesh = Frames.DrawnFromTheFront(_line);
        // The scale of 2 puts the points at 0, 2 and 8 but does not widen the line: a quarter of
        // the way along, the width is 0.4 + 0.4 / 4 = 0.5, so the upper edge lies at 0.25. Red is
        // 1 - 0.8 / 4 = 0.8 there, which is 204. The expected texture coordinates are multiplied
        // by the texture scale of 3.
        int second = Array.FindIndex(mesh.Vertices.ToArray(), static vertex => Vector3.Distance(vertex, new Vector3(2, 0.25f, 0)) < 1e-4f);
        Assert.Equal((new Vector2(atSecond * 3, 1), new Vector2(atLast * 3, 1)), (mesh.GetTexCoords<Vector2>(0)[second], mesh.GetTexCoords<Vector2>(0)[^1]));
        Assert.Equal(new Color32(204, 255, 255), mesh.Colors[second]);
    }

    [Fact]
    public void A_strip_for_lit_materials_faces_the_camera_also_where_it_leads_away()
    {
        _line.Positions = [Vector3.Zero, new(3, 0, 3), new(3, 3, 3)];
        _line.CornerVertices = _line.CapVertices = 3;
        _line.GenerateLightingData = true;
        Mesh mesh = Frames.DrawnFromTheFront(_line);
        Assert.Equal(mesh.VertexCount, mesh.Normals.Length);
        Assert.Equal(new Vector3(MathF.Sqrt(0.5f), 0, -MathF.Sqrt(0.5f)), mesh.Normals[0], static (a, b) => Vector3.Distance(a, b) < 1e-4f);
        Assert.Equal(-Vector3.UnitZ, mesh.Normals[^1], static (a, b) => Vector3.Distance(a, b) < 1e-4f);
        _line.GenerateLightingData = false;
        Assert.Equal(0, Frames.DrawnFromTheFront(_line).Normals.Length);
    }

    [Fact]
    public void Simplifying_keeps_what_sticks_out()
    {
        _line.Positions = [Vector3.Zero, new(1, 0.05f, 0), new(2, 0, 0), new(2, 1, 0.05f), new(2, 5, 0), new(2, 3, 0)];
        _line.Simplify(0.1f);
        // Two points lie only about 0.05 off the line and go. (2, 5, 0) is on the line through its
        // neighbours but 2 beyond the end, so the distance has to be measured to the segment.
        Assert.Equal([Vector3.Zero, new(2, 0, 0), new(2, 5, 0), new(2, 3, 0)], _line.Positions);
    }

    [Theory]
    [InlineData(20)]
    [InlineData(200)]
    public void A_trail_is_as_long_as_its_time_and_ends_its_object(int perSecond)
    {
        (_trail.Time, _trail.MinVertexDistance, _trail.AutoDestruct) = (1, 0.45f, true);
        GameObject holder = _trail.GameObject;
        Move(2.13f, perSecond);
        Assert.Equal(4, AreasOf(_trail).Sum(), 0.01);
        // A point is laid in the first frame that is 0.45 or more from the last one. At 20 frames
        // a second a step is 0.2, so a gap may reach 0.65.
        Assert.All(Enumerable.Range(1, _trail.PositionCount - 1), i => Assert.InRange(_trail.GetPosition(i).X - _trail.GetPosition(i - 1).X, 0.45f, 0.65f));
        Frames.Run(0.8f, perSecond);
        Assert.True(holder != null);
        Frames.Run(0.3f, perSecond);
        Assert.True(holder == null);
    }

    [Fact]
    public void A_trail_has_a_gap_where_it_did_not_emit_and_no_streak_after_a_jump()
    {
        _trail.MinVertexDistance = 0.01f;
        Move(1, 20);
        _trail.Emitting = false;
        Move(1, 20);
        _trail.Emitting = true;
        Move(1, 20);
        // A step of 0.2 exceeds the minimum distance, so each frame lays a point, also while the
        // emission is off; only 40 of the 60 count as visible. Twenty points span 19 steps, which
        // is 3.8.
        Assert.Equal((60, 40), (_trail.PositionCount, _trail.GetPositions(new Vector3[99], onlyVisible: true)));
        Assert.Equal(2 * 3.8f, AreasOf(_trail).Sum(), 0.01);

        _trail.GameObject.SetActive(false);
        _trail.GameObject.SetActive(true);
        // Switching the object off and on has to drop the old pieces, or this jump would leave a
        // streak.
        _trail.Transform.Position = new Vector3(-50, 0, 0);
        Move(1, 20);
        Assert.Equal(3.8f, AreasOf(_trail).Sum(), 0.01);
    }

    [Theory]
    [InlineData(20, 0.9f)]
    [InlineData(200, 3)]
    public void A_trail_that_emits_again_begins_where_its_object_is(int perSecond, float minVertexDistance)
    {
        _trail.MinVertexDistance = minVertexDistance;
        float frame = 4f / perSecond;
        foreach (bool emits in new[] { true, false, true })
        {
            _trail.Emitting = emits;
            Move(1, perSecond);
        }
        // Each piece lacks the way of one frame because it begins where the first emitting frame
        // finds the object, and not only after the minimum distance.
        Assert.Equal(2 * (4 - frame), AreasOf(_trail).Sum(), 0.01);
    }

    /// <summary>As a bullet that is used again: it rests where it hit, and is fired from elsewhere.</summary>
    [Fact]
    public void A_trail_that_emits_again_in_the_frame_of_a_jump_has_no_streak()
    {
        Move(1, 20);
        _trail.Emitting = false;
        Frames.Run(0.2f, 20);
        _trail.Transform.Position = new Vector3(0, 50, 0);
        _trail.Emitting = true;
        Move(1, 20);
        Assert.Equal(2 * 3.8f, AreasOf(_trail).Sum(), 0.01);
    }

    /// <summary>It lasts half a second and narrows from 2 m to nothing. The emission pauses for a quarter of a second.</summary>
    [Theory]
    [InlineData(20, 0.1f)]
    [InlineData(200, 0.1f)]
    [InlineData(60, 1.5f)]
    public void No_piece_of_a_trail_changes_at_once(int perSecond, float minVertexDistance)
    {
        (_trail.Time, _trail.StartWidth, _trail.EndWidth, _trail.MinVertexDistance) = (0.5f, 2, 0, minVertexDistance);
        float last = 0, most = 2 * 2 * 4f / perSecond; // both pieces lose or gain the way of a frame, at full width
        for (int frame = 0; frame < 2 * perSecond; frame++)
        {
            _trail.Emitting = (float)frame / perSecond is < 0.7f or >= 0.95f;
            Move(1f / perSecond, perSecond);
            float area = AreasOf(_trail).Sum();
            Assert.True(area > last - most, $"from {last} to {area} m² in frame {frame}");
            last = area;
        }
    }

    [Fact]
    public void The_widths_at_both_ends_can_be_set_when_the_curve_has_steps_there()
    {
        // Two keys share time 0 and two share time 1, so the setters and getters have to agree on
        // which of them is the end.
        _line.WidthCurve = new Engine.AnimationCurve(new(0, 1), new(0, 2), new(1, 2), new(1, 1));
        (_line.StartWidth, _line.EndWidth) = (3, 4);
        Assert.Equal((3, 4), (_line.StartWidth, _line.EndWidth));
    }

    /// <summary>Its points age out before the next is laid.</summary>
    [Theory]
    [InlineData(20, 0.4f)]
    [InlineData(200, 0.4f)]
    [InlineData(60, 0.05f)]
    public void A_slow_trail_is_as_long_as_its_time_in_every_frame_and_goes_when_its_object_stops(int perSecond, float speed)
    {
        (_trail.Time, _trail.MinVertexDistance) = (0.22f, 0.15f);
        for (int start = 0; start < 2; start++)
        {
            Frames.Run(1, perSecond);
            Assert.Empty(AreasOf(_trail));
            for (int frame = 1; frame <= 2 * perSecond; frame++)
            {
                _trail.Transform.Position += new Vector3(speed / perSecond, 0, 0);
                MainLoop.RunFrame(1f / perSecond);
                // At 0.4 a second the trail is at most 0.088 long, less than the 0.15 between
                // points, so points laid at that distance could not give its length alone.
                Assert.Equal(speed * MathF.Min((float)frame / perSecond, 0.22f), AreasOf(_trail).Sum(), 1e-4);
            }
        }
    }

    [Fact]
    public void A_slow_trail_keeps_its_object_and_shows_the_whole_of_a_leap()
    {
        (_trail.Time, _trail.MinVertexDistance, _trail.AutoDestruct) = (0.22f, 0.15f, true);
        GameObject holder = _trail.GameObject;
        for (int frame = 0; frame < 40; frame++)
        {
            holder.Transform.Position += new Vector3(0.001f, 0, 0);
            MainLoop.RunFrame(0.05f);
            // This is 0.04 of way in 2 s, too little for a second point, yet an object that moves
            // must not count as one that has stopped.
            Assert.True(holder != null);
        }
        holder.Transform.Position += new Vector3(5, 0, 0);
        Frames.Run(0.1f, 20);
        Assert.Equal(5, AreasOf(_trail).Sum(), 0.01);
        Frames.Run(0.2f, 20);
        Assert.True(holder == null);
    }

    private static float[] AreasOf(StripRenderer strip)
    {
        Mesh mesh = Frames.DrawnFromTheFront(strip);
        Vector3[] at = mesh.Vertices.ToArray();
        // Front faces run clockwise as seen from -Z, which makes the Z of the cross product
        // negative. The minus sign turns their area positive and that of a folded triangle
        // negative.
        return [.. mesh.Indices.ToArray().Chunk(3).Select(i => -Vector3.Cross(at[i[1]] - at[i[0]], at[i[2]] - at[i[0]]).Z / 2)];
    }

    /// <summary>At 4 a second.</summary>
    private void Move(float seconds, int perSecond)
    {
        // A part of a frame counts as a whole one: 2.13 s at 20 are 43 frames. The step comes
        // before the frame, so the first frame finds the object one step from its start.
        for (int frame = 0; frame < seconds * perSecond; frame++)
        {
            _trail.Transform.Position += new Vector3(4f / perSecond, 0, 0);
            MainLoop.RunFrame(1f / perSecond);
        }
    }
}
