/*
 * Sends settings calls from the script's side and compares the answers, errors and log lines with
 * the engine's own state. Much of that state is static and outlives a test, so tests reset or put
 * back what they rely on: ForgetQualitySettings runs before a load is watched, and the pipeline
 * assets return after they were replaced. TakeLines empties the log as it reads, so a later check
 * sees newer lines.
 */
using Drovan;
using Drovan.Rendering;
using Engine;
using Engine.Rendering;
using Game.Client;
using Tests.Assets;
using Tests.Harness;
using Tests.QualityLevels;
using Tulk;
using Tulk.Impl;
using Xunit;

namespace Tests.RenderBindings;

public sealed class SettingCallTests : ScriptTest
{
    /// <summary>
    /// The initialiser runs before the base constructor, so this exists before the base class sets
    /// up. xUnit makes a new instance of the class for each test case.
    /// </summary>
    private readonly QualityState _quality = new();

    public override void Dispose()
    {
        _quality.Dispose();
        base.Dispose();
    }

    /// <summary>
    /// Puts the static loader back to its state before a load, so that the next call starts one.
    /// The handle is released before it is overwritten, since nothing here could reach it
    /// afterwards; -1 replaces a level left by an earlier test.
    /// </summary>
    private static void ForgetQualitySettings()
    {
        QualitySettingsImpl._scalability_settings_handle.Release();
        QualitySettingsImpl._scalability_settings_handle = default;
        QualitySettingsImpl._scalability_settings = null;
        QualitySettingsImpl._level_to_be_set = -1;
    }

    private static void SetLevel(int level) => Call.To(MethodSigCS.QualitySettings_SetQRPQualityLevel).With(level).Send();

    /// <summary>
    /// Copies the matching messages first and then clears the whole log, also the lines that did
    /// not match. Anything else a test wants from the log must be read before this call.
    /// </summary>
    private string[] TakeLines(string begin)
    {
        string[] lines = [.. EngineLog.Lines.Select(static l => l.Message).Where(l => l.StartsWith(begin))];
        EngineLog.Clear();
        return lines;
    }

    [Fact]
    public void Of_the_levels_before_the_settings_only_the_last_counts()
    {
        ForgetQualitySettings();
        SetLevel(1);
        SetLevel(3);
        // Until the settings are loaded, the getters answer at once with 0, and with true for a
        // supported device.
        Assert.Equal((0, 0, 0, true), (
            Call.To(MethodSigCS.QualitySettings_GetDeviceQualityLevel).Send().Read<int>(),
            Call.To(MethodSigCS.QualitySettings_GetAssetQualityLevel).Send().Read<int>(),
            Call.To(MethodSigCS.QualitySettings_GetPlatformTargetFrameRate).Send().Read<int>(),
            Call.To(MethodSigCS.QualitySettings_IsDeviceSupported).Send().Read<bool>()));
        Assert.Equal(["ScalabilitySettings: Load Start"], TakeLines("ScalabilitySettings"));

        ContentFolder.RunUntil(static () => QualitySettingsImpl._scalability_settings != null);
        // Read without TakeLines, which would also clear the line about the invalid level that is
        // checked below.
        Assert.Contains("ScalabilitySettings: Load Done", EngineLog.Lines.Select(static l => l.Message));
        Assert.Equal(3, QualitySettingsImpl._level_to_be_set);
        Assert.Single(TakeLines("ScalabilitySettings: Invalid quality level: -1")); // tried once, but the device was not rated yet
        Game.Calls.Quality.RateDevice(7);
        SetLevel(2);
        Assert.Equal(["SetQualityLevel = Platform: Android, GraphicsQuality: 2, PerformanceDataPack: level-2"], TakeLines("SetQualityLevel ="));
        Assert.Equal((1, 1), (
            Call.To(MethodSigCS.QualitySettings_GetAssetQualityLevel).Send().Read<int>(),
            Call.To(MethodSigCS.QualitySettings_GetPlatformTargetFrameRate).Send().Read<int>()));
    }

    [Fact]
    public void Missing_settings_are_told_once()
    {
        using var content = new ContentFolder();
        ForgetQualitySettings();
        SetLevel(1);
        // Waits for the handle and not for the settings, because this load ends without them.
        ContentFolder.RunUntil(static () => QualitySettingsImpl._scalability_settings_handle.IsDone);
        Assert.Contains("no scalability settings", Assert.Single(TakeErrors()));
        SetLevel(2);
        Assert.Equal(0, Call.To(MethodSigCS.QualitySettings_GetAssetQualityLevel).Send().Read<int>());
        Assert.Empty(TakeLines("ScalabilitySettings"));
    }

    /// <summary>
    /// The level is 4 in each case, so the platform alone decides the line. The editor on Windows
    /// counts as PC, and null stands for a log that stays empty.
    /// </summary>
    [Theory]
    [InlineData(RuntimePlatform.WindowsEditor, "SetQualityLevel = Platform: PC, GraphicsQuality: 4, PerformanceDataPack: level-4")]
    [InlineData(RuntimePlatform.IPhonePlayer, "SetQualityLevel = Platform: iOS, GraphicsQuality: 4, PerformanceDataPack: level-4")]
    [InlineData(RuntimePlatform.WebPlayer, "Platform not supported!")]
    [InlineData(RuntimePlatform.LinuxPlayer, null)]
    public void A_level_is_for_the_devices_own_platform(RuntimePlatform platform, string? line)
    {
        _quality.LoadShipped().GetDeviceQualityLevel();
        DeviceInfo.Current = DeviceInfo.Current with { Platform = platform };
        EngineLog.Clear();
        SetLevel(4);
        Assert.Equal(line, EngineLog.Lines.Select(static l => l.Message).FirstOrDefault());
        EngineLog.Clear();
    }

    [Fact]
    public void Copies_need_two_living_textures()
    {
        int texture = HandleOf(new Texture2D(2, 2).ToNativePointer());
        int picture = HandleOf(new RenderTexture(new RenderTextureDescriptor(2, 2)).ToNativePointer());
        // Builds the call without sending it. The arguments go by position: a region of 2 by 2
        // starting at (x, 0) of the source, then the destination with zeros for its element, level
        // and corner.
        Call Copy(int source, int destination, int element = 0, int level = 0, int x = 0) => Call.To(MethodSigCS.Graphics_CopyTexture)
            .With(source).With(element).With(level).With(x).With(0).With(2).With(2).With(destination).With(0).With(0).With(0).With(0);
        Copy(texture, picture).Send();
        Call.To(MethodSigCS.Graphics_Blit).With(texture).With(picture).Send();
        Assert.Empty(TakeErrors());

        // Drivers do not look whether it is there.
        Copy(texture, picture, element: 1).Send();
        // A 2 by 2 texture has at most the levels 0 and 1, so level 2 does not exist. In the next
        // call, 2 columns from x = 1 reach past the width of 2.
        Copy(texture, picture, level: 2).Send();
        Copy(texture, picture, x: 1).Send();
        Assert.Equal(3, TakeErrors().Length);

        Copy(texture, 0).Send();
        Call.To(MethodSigCS.Graphics_Blit).With(picture).With(texture).Send(); // only a render texture can be drawn to
        // The wrapper and its handle remain while the texture behind them is gone, which must
        // count as null too.
        EngineObject.DestroyImmediate(BindingObjectManager.Find<TextureWrapper>(texture)!.texture);
        Call.To(MethodSigCS.Graphics_Blit).With(texture).With(picture).Send();
        Assert.Equal(
            ["Graphics.CopyTexture error: src or dst is null.", "Graphics.Blit error: src or dst is null.", "Graphics.Blit error: src or dst is null."],
            TakeErrors());
    }

    [Fact]
    public void The_pipeline_is_set_in_both_places()
    {
        (RenderPipelineAsset? general, RenderPipelineAsset? quality) = (GraphicsSettings.PipelineAsset, QualitySettings.PipelineAsset);
        var asset = new DrovanRenderPipelineAsset();
        LongPtr twin = asset.ToNativePointer();
        Call.To(MethodSigCS.GraphicsSettings_setRenderPipelineAsset).With(HandleOf(twin)).Send();
        Assert.Equal([asset, asset], [GraphicsSettings.PipelineAsset, QualitySettings.PipelineAsset]);
        Assert.True(twin == Call.To(MethodSigCS.GraphicsSettings_getRenderPipelineAsset).Send().Read<LongPtr>());
        Call.To(MethodSigCS.GraphicsSettings_setRenderPipelineAsset).With(0).Send();
        Assert.Equal(["GraphicsSettings.setRenderPipelineAsset error: RenderPipelineAssetWrapper is null ! "], TakeErrors());
        (GraphicsSettings.PipelineAsset, QualitySettings.PipelineAsset) = (general, quality);
    }

    [Fact]
    public void Cameras_are_found_when_there_are_any()
    {
        Assert.Equal(Twin.None, Call.To(MethodSigCS.Camera_GetCurrent).Send().Read<Twin>());
        var camera = new GameObject("eye") { Tag = "MainCamera" }.AddComponent<Camera>()!;
        int handle = HandleOf(camera);
        Assert.Equal(handle, HandleOf(Call.To(MethodSigCS.Camera_GetMain).Send().Read<Twin>()));
        // Destroys the component but not its tagged object. The old handle must then answer with
        // instance id 0.
        EngineObject.DestroyImmediate(camera);
        Assert.Equal(Twin.None, Call.To(MethodSigCS.Camera_GetMain).Send().Read<Twin>());
        Assert.Equal(0, Call.To(MethodSigCS.Camera_GetInstanceID).With(handle).Send().Read<int>());
    }

    /// <summary>Settings of indirect light are only stored.</summary>
    [Fact]
    public void Indirect_light_keeps_its_settings()
    {
        int renderer = HandleOf(new GameObject("lamp").AddComponent<MeshRenderer>()!);
        Call.To(MethodSigCS.DynamicGI_SetEnvironmentData).WithBlock<float>([1, 2]).Send();
        Assert.Equal([1, 2], IndirectLighting.EnvironmentData);
        // Zeros instead of a block empty the stored data; Assert.Empty would fail on null.
        Call.To(MethodSigCS.DynamicGI_SetEnvironmentData).With(0L).With(0).Send();
        Assert.Empty(IndirectLighting.EnvironmentData);
        Call.To(MethodSigCS.DynamicGI_SetEmissive).With(renderer).With(Color.White).Send();
        Call.To(MethodSigCS.DynamicGI_SetEmissive).With(0).With(Color.White).Send();
        Assert.Single(TakeErrors());
        // If the handle led to another kind of component, default would be compared with white and
        // the test would fail.
        Assert.Equal(Color.White, BindingObjectManager.Find<ComponentWrapper>(renderer)!.component is MeshRenderer { EmissiveColor: var color } ? color : default);
    }
}
