/*
 * Checks how volumes are blended into a stack and how the shadow settings limit their values. Add
 * makes a volume that overrides cascadeBorder0, which serves as a plain number to blend; Blend
 * updates the stack from a given place and returns the result. The volumes hang under one root
 * that Dispose destroys, because the VolumeManager is static and shared with other tests.
 */
using System.Numerics;
using Drovan.Rendering;
using Engine;
using Engine.Rendering;
using Xunit;

namespace Tests.RenderPipeline;

public sealed class VolumeTests : IDisposable
{
    private readonly GameObject _root = new("volumes");
    private readonly VolumeStack _stack = VolumeManager.CreateStack();

    public void Dispose()
    {
        EngineObject.DestroyImmediate(_root);
        _stack.Dispose();
    }

    private Volume Add(float distance, float priority, Action<MainLightShadowSettings>? set = null)
    {
        var made = new GameObject("volume");
        made.Transform.SetParent(_root.Transform);
        Volume volume = made.AddComponent<Volume>()!;
        volume.Priority = priority;
        volume.SharedProfile = new VolumeProfile();
        MainLightShadowSettings settings = volume.SharedProfile.Add<MainLightShadowSettings>();
        settings.cascadeBorder0.Value = distance;
        // Marks the value as one that the volume sets; parameters without the mark keep what the
        // stack has.
        settings.cascadeBorder0.IsOverridden = true;
        set?.Invoke(settings);
        return volume;
    }

    private float Blend(float x = 0)
    {
        _root.Transform.Position = new Vector3(0, 0, 0);
        var trigger = new GameObject("trigger");
        trigger.Transform.Position = new Vector3(x, 0, 0);
        // Mask 1 has only the bit of layer 0. A volume on layer 3 would need the bit 8.
        VolumeManager.Update(_stack, trigger.Transform, layerMask: 1);
        EngineObject.DestroyImmediate(trigger);
        return _stack.GetComponent<MainLightShadowSettings>().cascadeBorder0.Value;
    }

    [Fact]
    public void Higher_priorities_win_by_their_weight_and_the_stack_tells_of_changes()
    {
        Assert.Equal(0, Blend());
        Assert.False(VolumeManager.IsDirty);
        Volume strong = Add(0.8f, priority: 2);
        Add(0.4f, priority: 1);
        Assert.Equal(0.8f, Blend());
        Assert.True(VolumeManager.IsDirty);
        // Nothing has changed since the last update, so this one clears the dirty state.
        Blend();
        Assert.False(VolumeManager.IsDirty);
        strong.Weight = 0.5f;
        // Half the way from the weaker volume to the stronger one: 0.4 + (0.8 - 0.4) * 0.5 = 0.6.
        Assert.Equal(0.6f, Blend(), 5);
        strong.GameObject.Layer = 3; // not among the layers that the camera feels
        Assert.Equal(0.4f, Blend());
        // No volume overrides the count, so the stack still has its default.
        Assert.Equal(4, _stack.GetComponent<MainLightShadowSettings>().mainLightShadowCascadesCount.Value);
    }

    /// <summary>
    /// The box reaches 0.5 from its centre, so x = 1.5 is 1 away, half of the blend distance. The
    /// loss is the square of that: 1 - 0.5 * 0.5 = 0.75. At 3 the distance is 2.5, beyond the blend
    /// distance of 2.
    /// </summary>
    [Theory]
    [InlineData(0.4f, 1)]
    [InlineData(1.5f, 0.75f)] // half the way out: a quarter is lost
    [InlineData(3, 0)]
    public void A_local_volume_fades_with_the_distance_from_its_box(float x, float expected)
    {
        // With a value of 1 over a default of 0, the blended result is the weight itself.
        Volume volume = Add(1, priority: 0);
        volume.GameObject.AddComponent<BoxCollider>();
        // Enables the volume anew now that it has a collider, which was added after it.
        volume.Enabled = false;
        volume.Enabled = true;
        volume.IsGlobal = false;
        volume.BlendDistance = 2;
        Assert.Equal(expected, Blend(x), 5);
    }

    [Fact]
    public void Cascades_stay_in_order()
    {
        var settings = new MainLightShadowSettings();
        settings.cascadeSplit1.Value = 0.05f;
        // A split does not go below the one before it.
        Assert.Equal(0.1f, settings.cascadeSplit1.Value);
        settings.cascadeSplit1.Value = 0.25f;
        // 7.5 is 50 times the 0.15 between the splits 0.1 and 0.25.
        Assert.Equal(7.5f, settings.cascadeBorder1.representationDistance, 4);
        settings.mainLightShadowCascadesCount.Value = 2;
        // Split 0 may go up to 1 although split 1 is still 0.25.
        settings.cascadeSplit0.Value = 1; // the next split does not appear with two cascades
        Assert.Equal(1, settings.cascadeSplit0.Value);
        settings.cascadeBorder0.Value = 1.5f;
        Assert.Equal(1, settings.cascadeBorder0.Value);
    }
}
