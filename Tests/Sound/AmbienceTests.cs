/*
 * Plays ambients and rooms through the sound system and judges them by what the Ear records at the
 * listener: tone, level, side and silence. Tests move the listener or change a component, let time
 * pass with Ear.Listen, and then measure. Some also read WwiseEnvironmentManager's event table and
 * emitter count to see that sounds are shared, replaced and given up. Most shapes are made from
 * Square, which is 10 by 10 around its owner.
 */
using System.Numerics;
using Engine;
using SoundEngine;
using Tulk.Audio;
using Xunit;

namespace Tests.Sound;

public sealed class AmbienceTests : SoundTest
{
    private static readonly Vector3[] Square = [new(-5, 0, -5), new(-5, 0, 5), new(5, 0, 5), new(5, 0, -5)];
    private static readonly int[] SquareTriangles = [0, 1, 2, 0, 2, 3];

    private static WwiseEnvironmentManager Environment => WwiseEnvironmentManager.Instance;

    private static int Emitters => Environment.EmitterRootObject.Transform.ChildCount;

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_river_of_several_ambients_is_one_sound_from_the_nearest_shore(bool ofColliders)
    {
        for (int z = 0; z <= 30; z += 10) // its shores are at x = 10 and x = 20
        {
            GameObject piece = At(15, 0, z);
            // The collider covers the same 10 by 10 area as the mesh shape, so both cases expect
            // the same shores.
            if (ofColliders)
                piece.AddComponent<BoxCollider>()!.Size = new Vector3(10, 1, 10);
            AddAmbient(piece, "Brook", Square, SquareTriangles);
        }
        Audio.UpdateListenerPosition(new Vector3(8, 0, 0));
        Ear.Listen(1.2);
        uint id = Assert.Single(PlayingIds("Brook"));

        // The first two places and the last are 2 from the nearest shore and give 0.5; from x = -1
        // the shore at x = 10 is 11 away and gives 0.125.
        foreach ((float x, float z, float level) in (ReadOnlySpan<(float, float, float)>)[(8, 1, 0.5f), (8, 13, 0.5f), (-1, 27, 0.125f),
            (22, 18, 0.5f)])
        {
            Audio.UpdateListenerPosition(new Vector3(x, 0, z));
            Ear.Listen(0.1);
            Heard heard = Ear.Settled();
            heard.AssertTone(440, level);
            Assert.InRange((x < 15 ? heard.Right : heard.Left).Level() / heard.Level, 0.9f, 1.001f);
        }
        // The same playing id shows that the sound went along from piece to piece and was not
        // restarted.
        Assert.Equal([id], PlayingIds("Brook"));
    }

    [Fact]
    public void After_leaving_and_returning_within_the_fade_exactly_one_goes_on()
    {
        WwiseAmbient ambient = AddAmbient(At(z: 1), "Brook");
        Ear.Listen(1.2);
        Audio.UpdateListenerPosition(new Vector3(50, 0, 0));
        Ear.Listen(0.3);
        Audio.UpdateListenerPosition(Vector3.Zero);
        Ear.Listen(0.2);
        // The old sound is still fading out when the new one starts, so two overlap for a while.
        Assert.Equal(2, PlayingIds("Brook").Count);
        Ear.Listen(1.5);
        Assert.Single(PlayingIds("Brook"));
        Ear.Settled().AssertTone(440, 0.5f);

        ambient.Enabled = false;
        Ear.Listen(1);
        Assert.True(Ear.Settled().IsSilent);
        Assert.Equal((0, 1), (Environment.EventInfos.Count, Emitters));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)] // it ends by itself, and starts again
    public void An_event_that_cannot_load_or_does_not_last_takes_one_emitter(bool isMissing)
    {
        if (isMissing)
            File.Delete(Path.Combine(Folder, "Tones.bnk"));
        AddAmbient(At(), "Drip");
        Ear.Listen(1.3);
        Assert.Equal((1, isMissing), (Emitters, Ear.Settled().IsSilent));
        Assert.Equal(isMissing, TakeErrors().Length > 0);
    }

    [Fact]
    public void Another_event_takes_the_place_of_the_first_and_one_without_a_range_plays_anywhere()
    {
        // At 500 Brook is out of range, so hearing Hum from the same place shows that it has none.
        WwiseAmbient ambient = AddAmbient(At(x: 500), "Brook");
        Assert.True(Ear.Settled().IsSilent);
        Assert.True(ambient.SetEvent("Hum"));
        Ear.Listen(1.1);
        Ear.Settled().AssertTone(440, 0.5f);
        Assert.Equal(["Hum"], Environment.EventInfos.Keys);
    }

    [Fact]
    public void An_ambient_keeps_the_shape_that_it_was_enabled_with()
    {
        WwiseAmbient ambient = AddAmbient(At(x: 6), "Brook", Square, SquareTriangles);
        (ambient.m_vertexArray, ambient.m_triangleArray) = ([], []);
        Ear.Listen(1.2);
        Ear.Settled().AssertTone(440, 0.5f);
    }

    [Fact]
    public void Of_many_places_sixty_are_handed_on_and_the_thirty_nearest_are_always_among_them()
    {
        // A fixed seed gives the same vertices in each run.
        var random = new Random(3);
        Vector3[] vertices = [.. Enumerable.Range(0, 300).Select(_ => new Vector3(random.NextSingle(), 0, random.NextSingle()) * 12)];
        WwiseAmbient ambient = AddAmbient(At(x: 1), "Brook", vertices, [0, 1, 2]);
        Ear.Listen(0.2);

        // The nearest vertex has no triangle: it is the nearest point itself, and so stands there twice.
        Vector3[] nearest = [.. vertices.Select(ambient.Transform.TransformPoint).OrderBy(static vertex => vertex.Length())];
        List<PlayingPositionPointInfo> places = Environment.EventInfos["Brook"].PlayingPositionPointInfoList;
        Assert.Equal(60, places.Count);
        Assert.Equal([nearest[0], .. nearest[..29]], places[..30].Select(static place => place.PositionPoint));
    }

    [Theory]
    [InlineData("Brook", 440, 0.3f, 0.4f)]
    [InlineData("Whistle", 4000, 0.005f, 0.04f)]
    public void With_spatial_audio_a_wall_muffles_a_tone_behind_it_and_its_treble_most(string name, int hertz, float least, float most)
    {
        GameObject wall = At(z: 1), emitter = At(z: 2);
        // Turned by 90 degrees about x, the flat square stands upright at z = 1, in front of the
        // emitter at z = 2.
        wall.Transform.EulerAngles = new Vector3(90, 0, 0);
        var room = Add<WwiseRoom>(wall, static made => (made.m_vertexArray, made.m_triangleArray, made.m_uvArray) = (Square,
            SquareTriangles, new Vector2[4]));
        Audio.PlaySound(name, emitter);
        Ear.Settled().AssertTone(hertz, 0.5f);

        Audio.EnableSpatialAudio(true);
        Ear.Listen(0.1);
        Assert.InRange(Ear.Settled().Level / 0.5f, least, most);

        Mesh former = room.SimplifyMesh!;
        room.Enabled = false;
        // Beyond the emitter the wall no longer blocks. The room is off during the move, so that
        // enabling it builds a new mesh at the new place.
        wall.Transform.Position = new Vector3(0, 0, 3);
        room.Enabled = true;
        Ear.Listen(0.1);
        Ear.Settled().AssertTone(hertz, 0.5f);
        // former still refers to an object, so this relies on the engine type's own ==, which
        // reports a destroyed one as null.
        Assert.True(former == null);
        // A click would be a jump between samples, so steps may be at most 1.1 times the largest
        // of a plain tone at centre level.
        Assert.True(Ear.All.Left.LargestStep() <= 1.1f * Mixer.Centre * Samples.Tone(hertz, 1).LargestStep());
    }

    [Fact]
    public void A_room_without_texture_coordinates_has_no_walls()
    {
        Audio.EnableSpatialAudio(true);
        // The square lies at y = 1, below the emitter at y = 2, yet the full level is heard
        // because m_uvArray is not set.
        Add<WwiseRoom>(At(y: 1), static made => (made.m_vertexArray, made.m_triangleArray) = (Square, SquareTriangles));
        Audio.PlaySound("Brook", At(y: 2));
        Ear.Settled().AssertTone(440, 0.5f);
    }

    /// <summary>
    /// The arrays are set in the callback, as replacing them after enabling does not change the
    /// shape. Without vertices the ambient sounds from its owner's position.
    /// </summary>
    private static WwiseAmbient AddAmbient(GameObject owner, string name, Vector3[]? vertices = null, int[]? triangles = null) =>
        Add<WwiseAmbient>(owner, made => (made.m_soundEvent.Name, made.m_vertexArray, made.m_triangleArray) = (name, vertices ?? [],
            triangles ?? []));
}
