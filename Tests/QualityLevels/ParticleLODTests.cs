/*
 * Checks how a ParticleLODGroup thins out, hides and restores a particle effect as the main camera
 * moves away from it. Make copies the effect from a template, LookFrom places the camera and runs
 * frames, and Describe turns the state of the copy into one line to compare with Full or Thin. The
 * limit on levels is static and outlives a test, so a QualityState puts it back in Dispose.
 */
using System.Numerics;
using Drovan;
using Engine;
using Tests.Assets;
using Tests.Harness;
using Xunit;

namespace Tests.QualityLevels;

public sealed class ParticleLODTests : ScriptTest
{
    // With a field of view of 60 degrees the entries end 18.75 and 75 units from the camera.
    private const string Effect = """
        { "$id": "fire", "components": [
            { "class": "ParticleSystem", "Main": { "MaxParticles": 100 }, "Emission": { "RateOverTime": 20, "Bursts": [
              { "Count": 0 }, { "Count": 1 }, {}, {}, {}, {}, {}, {}, {}, {}, { "Count": [4, 8] }, { "Count": 30 } ] } },
            { "class": "ParticleLODGroup", "DontForceCullingModePause": true, "LODDataList": [
              { "distancePercent": 0.25, "childrenList": [ "#fire", "#smoke" ], "childrenDataList": [ { "ParticleSystem": "#fire" }, { "ParticleSystem": "#smoke" } ],
                "noParticleRenderers": [ "#glow" ], "noParticleRendererDatas": [ true ] },
              {}, {},
              { "childrenList": [ "#fire", "#smoke" ], "childrenDataList": [ { "ParticleSystem": "#fire", "RateOverTimeMultiplier": 0.5 }, { "Enable": false } ],
                "noParticleRenderers": [ "#glow" ], "noParticleRendererDatas": [ false ] } ] } ],
          "children": [
            { "name": "smoke", "$id": "smoke", "components": [ { "class": "ParticleSystem" } ] },
            { "name": "glow", "$id": "glow", "components": [ { "class": "MeshRenderer" } ] } ] }
        """;

    /// <summary>
    /// Describe's line for the first entry. The four numbers are bursts 0, 1, 10 and 11, and the
    /// range [4, 8] shows its upper end.
    /// </summary>
    private const string Full = "rate 20, limit 100, bursts 0 1 8 30, smoke glow";
    /// <summary>
    /// The second entry halves the rate, the limit and the burst of 30. The burst of 1 stays 1 and
    /// the range keeps its upper end of 8. Nothing follows the last comma because smoke and glow
    /// are both off.
    /// </summary>
    private const string Thin = "rate 10, limit 50, bursts 0 1 8 15, ";

    private readonly QualityState _state = new();
    private readonly ContentFolder _content = new(("effect.template", Effect));
    private readonly Transform _eye = new GameObject("eye") { Tag = "MainCamera" }.AddComponent<Camera>()!.Transform;

    public override void Dispose()
    {
        // The state goes first because it still creates and destroys engine objects; the folder
        // that the effect was loaded from goes last.
        _state.Dispose();
        base.Dispose();
        _content.Dispose();
    }

    /// <summary>
    /// Needs a particle system with at least ten bursts on the group's own object, or the slice
    /// from 10 throws. Children are listed by their own active flag, in child order.
    /// </summary>
    private static string Describe(ParticleLODGroup group)
    {
        ParticleSystem fire = group.GetComponent<ParticleSystem>()!;
        ParticleBurst[] bursts = fire.Emission.Bursts;
        IEnumerable<string> shown = Enumerable.Range(0, group.Transform.ChildCount).Select(group.Transform.GetChild)
            .Where(static child => child.GameObject.ActiveSelf).Select(static child => child.Name);
        return $"rate {fire.Emission.RateOverTime.ConstantMax}, limit {fire.Main.MaxParticles}, "
            + $"bursts {string.Join(' ', bursts[..2].Concat(bursts[10..]).Select(static b => b.Count.ConstantMax))}, {string.Join(' ', shown)}";
    }

    private ParticleLODGroup Make() => EngineObject.Instantiate(_content.Load<GameObject>("effect")).GetComponent<ParticleLODGroup>()!;

    private void LookFrom(float distance, int frames = 2)
    {
        _eye.Position = new Vector3(0, 0, -distance);
        for (int i = 0; i < frames; i++)
            MainLoop.RunFrame(0.1f);
    }

    [Fact]
    public void An_effect_thins_out_goes_and_returns_with_the_distance()
    {
        ParticleLODGroup group = Make();
        ParticleSystem fire = group.GetComponent<ParticleSystem>()!;
        // 18 lies inside the first entry's end, 19 just past it, and 76 past the last one, where
        // the level becomes -1 and the particles are gone. The count of 2 shows that the
        // template's two empty entries were dropped.
        LookFrom(18);
        Assert.Equal((2, Full), (group.LODDataList.Count, Describe(group)));
        LookFrom(19);
        Assert.Equal(Thin, Describe(group));
        LookFrom(76);
        Assert.Equal((-1, 0), (group.CurLodLevel, fire.ParticleCount));
        // Four frames of 0.1 seconds at a rate of 20 leave time for new particles, which the count
        // below needs.
        LookFrom(10, frames: 4);
        Assert.Equal(Full, Describe(group));
        Assert.True(fire.ParticleCount > 0);

        // The eye moves to 10 but is inactive, so the level of -1 must come from the second camera
        // at 76. That one is then switched off by its component instead of its object, and the eye
        // counts again.
        Camera next = new GameObject("next") { Tag = "MainCamera" }.AddComponent<Camera>()!;
        next.Transform.Position = new Vector3(0, 0, -76);
        _eye.GameObject.SetActive(false);
        LookFrom(10);
        Assert.Equal(-1, group.CurLodLevel);
        _eye.GameObject.SetActive(true);
        next.Enabled = false;
        LookFrom(10);

        EngineObject.DestroyImmediate(group.Transform.Find("smoke")!.GameObject);
        LODGroup.Bias = 0.5f; // four times as far
        // The 5 units count as 20, just past 18.75. The destroyed smoke is still listed in the
        // template's entries and must not stop the change.
        LookFrom(5);
        Assert.Equal(Thin, Describe(group));
    }

    [Fact]
    public void All_parts_on_the_groups_own_object_go_and_return_together()
    {
        var shot = new GameObject("shot");
        // The object stays inactive until its list is set, so the group wakes with its entries.
        shot.SetActive(false);
        ParticleSystem sparks = shot.AddComponent<ParticleSystem>()!;
        Renderer trail = shot.AddComponent<TrailRenderer>()!;
        EffectLODData Entry(float end, bool on) =>
            new() { distancePercent = end, EffectLODItemDataDict = { [sparks] = new(on) }, NoParticleRendererDataDict = { [trail] = on } };
        shot.AddComponent<ParticleLODGroup>()!.LODDataList = [Entry(0.25f, true), Entry(1, false)];
        shot.SetActive(true);
        // 100 lies past both entries, 1 in the first and 30 in the second, which switches its
        // parts off. Deactivating the object would take the group with it, so emission and
        // ForceRenderingOff are checked instead.
        foreach ((float distance, bool shown) in new[] { (100f, false), (1, true), (30, false), (1, true) })
        {
            LookFrom(distance);
            Assert.Equal((shown, shown), (sparks.Emission.Enabled, !trail.ForceRenderingOff));
        }
    }

    [Fact]
    public void Limits_and_forced_levels_win_over_the_distance()
    {
        ParticleLODGroup group = Make();
        // The group has only levels 0 and 1, so a limit of 2 holds it at 1 even from close by.
        // Past the last entry the distance still gives -1.
        ParticleLODGroup.SetMaxLODLevel(2);
        LookFrom(1);
        Assert.Equal(1, group.CurLodLevel);
        LookFrom(100);
        Assert.Equal(-1, group.CurLodLevel);
        // No frame runs before the next check: applying the setting moves the group at once to
        // level 1, though the camera is 100 away. The default setting below takes it back to -1 in
        // the same way.
        new ParticleLODGroupQualitySetting { particleMaxLod = 5 }.ApplyCustomSetting();
        Assert.Equal(1, group.CurLodLevel);
        ParticleLODGroup.SetMaxLODLevel(0);
        new ParticleLODGroupQualitySetting().ApplyCustomSetting();
        Assert.Equal(-1, group.CurLodLevel);

        group.SetRenderVisible(false);
        // A forced level below 0 ends up as the first entry, as the Full line shows. Hiding is
        // stronger, so glow stays off until rendering is made visible again.
        group.ForceLOD(-4);
        LookFrom(100);
        Assert.False(group.Transform.Find("glow")!.GameObject.ActiveSelf);
        group.SetRenderVisible(true);
        LookFrom(100);
        Assert.Equal(Full, Describe(group));
        group.StopForceLOD();
        LookFrom(100);
        Assert.Equal(-1, group.CurLodLevel);
    }

    [Fact]
    public void Ten_effects_are_looked_at_in_a_frame_and_the_tick_goes_with_the_last()
    {
        // With ten groups looked at in a frame, 25 need three frames, and the last one handles the
        // remaining 5. At 30 units a group goes to level 1 when its turn comes.
        ParticleLODGroup[] groups = [.. Enumerable.Range(0, 25).Select(_ => Make())];
        int[] thinned = [.. Enumerable.Range(0, 3).Select(_ =>
        {
            LookFrom(30, frames: 1);
            return groups.Count(static group => group.CurLodLevel == 1);
        })];
        Assert.Equal([10, 20, 25], thinned);
        foreach (ParticleLODGroup group in groups)
            EngineObject.DestroyImmediate(group.GameObject);
        LookFrom(0);
        Assert.True(GameObject.Find("ParticleTick") == null);

        ParticleLODGroup next = Make(); // from the pools
        LookFrom(30);
        Assert.Equal(Thin, Describe(next));
    }
}
