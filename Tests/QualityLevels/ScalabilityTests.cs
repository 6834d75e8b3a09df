/*
 * Applies quality levels, performance packs and single custom settings, and checks what they leave
 * in the engine's global state, such as the pipeline asset, shader keywords, character shadows and
 * picture size. With, Level and Shadows build the tables in memory. Tests that set a level through
 * ScalabilitySettings call GetDeviceQualityLevel first, because SetQualityLevel returns false
 * while the device is not rated. The changes outlive a test, so Dispose lets QualityState undo
 * them before the base class is disposed.
 */
using Drovan;
using Drovan.Rendering;
using Engine;
using Engine.Rendering;
using Tests.Harness;
using Xunit;

namespace Tests.QualityLevels;

public sealed class ScalabilityTests : ScriptTest
{
    private const DevicePlatform Android = DevicePlatform.Android;

    private readonly QualityState _state = new();

    /// <summary>
    /// Filters the log anew at each use, so it counts only what was logged since the last
    /// EngineLog.Clear.
    /// </summary>
    private IEnumerable<string> Warnings => EngineLog.Lines.Where(static l => l.Level == LogLevel.Warning).Select(static l => l.Message);

    public override void Dispose()
    {
        _state.Dispose();
        base.Dispose();
    }

    /// <summary>
    /// Levels are numbered by their position. The last one is also the platform's default, used for
    /// a number outside the table, so at least one level must be given.
    /// </summary>
    private static ScalabilitySettings With(params QualityLevel[] levels) => new()
    {
        sceneTypeNames = ["Lobby", "Battle"],
        qualityLevelDict = new() { [Android] = new(levels.Select(static (level, i) => KeyValuePair.Create(i, (QualityLevel?)level))) },
        defaultQualityLevelDict = { [Android] = levels[^1] },
    };

    /// <summary>
    /// Puts the settings into the pack's VeryHigh entry with their positions as keys, nulls
    /// included, so a test can check that they are passed over. Initialize has to come before that
    /// entry is looked up. Each call makes its own pipeline asset, so Assert.Same can tell which
    /// level is applied.
    /// </summary>
    private static QualityLevel Level(AssetQualityLevel assets, params CustomSetting?[] settings)
    {
        var pack = new PerformanceClassificationDataPack();
        pack.Initialize();
        foreach ((int i, CustomSetting? setting) in settings.Index())
            pack.leveledData["VeryHigh"]!.customSettingObjs.Add($"{i}", setting);
        return new QualityLevel { qualityLevel = "High", assetQualityLevel = assets, qualityData = pack, renderPipelineAsset = new DrovanRenderPipelineAsset() };
    }

    /// <summary>
    /// The position in byType chooses the character type, counted on from Local. Only the given
    /// scene gets a row, so the table has no answer for another scene.
    /// </summary>
    private static UGCShadowSetting Shadows(SceneType scene, params (ShadowRenderingMethod Method, InsetShadowMapResolutionEnum Size)[] byType) => new()
    {
        characterShadowSetting = new(byType.Select(static (item, i) => (Type: CharacterType.Local + i, item)).ToDictionary(
            static row => row.Type,
            row => (OrderedDictionary<SceneType, CharacterShadowSettingItem>?)new()
            {
                [scene] = new() { shadowRenderingMethod = row.item.Method, shadowResolution = row.item.Size },
            })),
    };

    /// <summary>
    /// With isMajor given, the cube gets an Animator whose Major parameter starts with that value.
    /// Null leaves the Animator out, which makes a character that is neither major nor minor.
    /// </summary>
    private static CharacterShadowController Character(string name, bool? isMajor)
    {
        var root = new GameObject(name);
        root.SetActive(false); // it wakes as a whole, like the copy of a template
        GameObject body = Primitives.Create(PrimitiveKind.Cube);
        body.Transform.SetParent(root.Transform);
        if (isMajor is { } major)
        {
            body.AddComponent<Animator>()!.Controller = new AnimatorController
            {
                Parameters = [new() { Name = "Major", Type = AnimatorParameterType.Bool, DefaultBool = major }],
                Layers = [new() { States = [new() { Name = "Idle" }] }],
            };
        }
        var controller = root.AddComponent<CharacterShadowController>()!;
        root.SetActive(true);
        return controller;
    }

    /// <summary>
    /// A 0 means that the controller is switched off, so one array tells both who has a shadow of
    /// their own and how large its map is.
    /// </summary>
    private static int[] MapSizes(params CharacterShadowController[] characters) => [.. characters.Select(static c => c.Enabled ? c.insetShadowMapResolution : 0)];

    /// <summary>
    /// The low half of the packed number is the rated level, 2 less than the rating, and the high
    /// half is that level plus the bias, kept within 0 and 5. Rating 5 with bias 1 gives 3 and 4,
    /// thus 0x00040003; rating 3 with bias -3 gives 1 and, from -2, 0. Ratings such as 1, 8 or -1
    /// are out of range and leave the choice to the device's tier, or to level 5 without a tier
    /// table.
    /// </summary>
    [Theory]
    [InlineData(2, 0, true, 0x00000000)]
    [InlineData(3, -3, true, 0x00000001)]
    [InlineData(5, 1, true, 0x00040003)]
    [InlineData(7, 2, true, 0x00050005)] // from the fallback
    [InlineData(8, 0, true, 0x00020002)]
    [InlineData(1, 1, true, 0x00030002)]
    [InlineData(-1, 0, true, 0x00020002)]
    [InlineData(int.MinValue, 0, true, 0x00020002)]
    [InlineData(8, 0, false, 0x00050005)]
    public void The_device_gets_the_level_of_its_rating_or_else_its_tier(int graphicLevel, int bias, bool hasTiers, int packed)
    {
        // This device meets the 2 and 3 asked by tier 2, but neither the 2.5 of tier 4 nor the 9
        // of tier 3. Tier 1 asks for nothing and would fit as well, yet the expected answer is 2.
        DeviceInfo.Current = DeviceInfo.Current with { ProcessorMegahertz = 2200, SystemMemoryMegabytes = 8000 };
        ScalabilitySettings settings = With([.. Enumerable.Repeat(new QualityLevel { qualityLevelBias = bias }, 5)]);
        if (hasTiers)
        {
            settings.devicePerformanceTierSetting = new()
            {
                settingItems =
                [
                    new() { deviceTier = 2, processorFrequency = 2, memoryLimit = 3 }, new() { deviceTier = 4, processorFrequency = 2.5f, memoryLimit = 6 },
                    new() { deviceTier = 3, memoryLimit = 9 }, new() { deviceTier = 1 },
                ],
            };
        }
        // A rating of 6 is worked out first, so the second call has to rate the device again and
        // may not repeat its first answer.
        settings.SetTamberGraphicLevel(6);
        settings.GetDeviceQualityLevel();
        settings.SetTamberGraphicLevel(graphicLevel);
        Assert.Equal((packed, 0), (settings.GetDeviceQualityLevel(), settings.GetPlatformTargetFrameRate()));
        Assert.Contains(EngineLog.Lines, line => line.Message.EndsWith($"Vigil: {graphicLevel}, Bias: {bias}, PackedQualityLevel: 0x{packed:X8}"));
    }

    [Fact]
    public void A_warm_up_ends_with_its_level()
    {
        // A hundred variants keep the warm-up busy, and no frame runs between its start and the
        // checks. Setting the same level again leaves it running; the change to level 1 ends it,
        // both for the settings and for the warm-up object.
        var warmup = new ShaderWarmupSVC { shaderVariantCollections = [new() { collections = [new() { Variants = [.. Enumerable.Repeat(new ShaderVariantEntry { Shader = "none" }, 100)] }] }] };
        ScalabilitySettings settings = With(Level(AssetQualityLevel.Low), Level(AssetQualityLevel.Low));
        settings.qualityLevelDict![Android]![0]!.shaderWarmup = warmup;
        settings.GetDeviceQualityLevel();
        settings.SetQualityLevel(Android, 0);
        settings.WarmupShaderAsync();
        settings.SetQualityLevel(Android, 0);
        Assert.True(settings.IsExecutingWarmup());
        settings.SetQualityLevel(Android, 1);
        Assert.Equal((false, false), (settings.IsExecutingWarmup(), warmup.IsExecutingWarmup));
    }

    [Fact]
    public void A_level_that_is_refused_or_missing_changes_nothing()
    {
        ScalabilitySettings settings = With(
            Level(AssetQualityLevel.Low, Shadows(SceneType.Battle, (ShadowRenderingMethod.InsetShadow, InsetShadowMapResolutionEnum.High))),
            Level(AssetQualityLevel.Low), Level(AssetQualityLevel.High));
        Assert.False(settings.SetQualityLevel(Android, 0)); // the device was not rated yet
        settings.GetDeviceQualityLevel();
        Assert.True(settings.SetQualityLevel(Android, 0));
        RenderPipelineAsset applied = GraphicsSettings.CurrentPipelineAsset!;

        // Level 2 is refused and differs from the applied level in its asset quality, High against
        // Low. Level 1 shares the Low quality and is accepted at the end. The table has no levels
        // for iOS.
        Assert.False(settings.SetQualityLevel(Android, 2));
        Assert.False(settings.SetQualityLevel(DevicePlatform.iOS, 0));
        // A scene type is a position in sceneTypeNames. 1 is Battle and 2 lies past the end, so
        // the scene stays Battle.
        settings.SetCurrentSceneType(1);
        settings.SetCurrentSceneType(2);
        Assert.Same(applied, GraphicsSettings.CurrentPipelineAsset);
        Assert.Equal((3, "Battle", 1), (QualitySettings.Level, ScalabilitySettings.CurrentSceneTypeName, settings.GetAssetQualityLevelBoundary()));
        Assert.Equal(ShadowRenderingMethod.InsetShadow, ScalabilitySettings.GetShadowRenderingMethod(CharacterType.Local));
        // The table has a row for Local alone. Both questions about NPC are answered with
        // defaults, None and 256, and add one warning each, so the log is emptied before they are
        // counted.
        EngineLog.Clear();
        Assert.Equal((ShadowRenderingMethod.None, 256),
            (ScalabilitySettings.GetShadowRenderingMethod(CharacterType.NPC), ScalabilitySettings.GetInsetShadowMapResolution(CharacterType.NPC)));
        Assert.Equal(2, Warnings.Count());

        Assert.True(settings.SetQualityLevel(Android, 1)); // takes the table with it
        Assert.Equal(ShadowRenderingMethod.None, ScalabilitySettings.GetShadowRenderingMethod(CharacterType.Local));
    }

    /// <summary>
    /// The varied method goes to the third character type. None of the three values gives a
    /// character a map of its own, so the expected sizes are the same in each run.
    /// </summary>
    [Theory]
    [InlineData(ShadowRenderingMethod.None)]
    [InlineData(ShadowRenderingMethod.BlobShadow)]
    [InlineData(ShadowRenderingMethod.ShadowMap)]
    public void Characters_have_their_own_shadow_exactly_when_the_table_says_so(ShadowRenderingMethod ofOthers)
    {
        ScalabilitySettings settings = With(Level(AssetQualityLevel.High, Shadows(SceneType.Battle,
            (ShadowRenderingMethod.InsetShadow, InsetShadowMapResolutionEnum.Ultra),
            (ShadowRenderingMethod.InsetShadow, InsetShadowMapResolutionEnum.High),
            (ofOthers, InsetShadowMapResolutionEnum.High))));
        settings.GetDeviceQualityLevel();
        settings.SetQualityLevel(Android, 0);
        // These characters wake before the scene is chosen, so the change has to reach controllers
        // that already exist. The major hero gets Ultra, 2048, the rival High, 1024, and the ox
        // without an Animator takes the third type. hero_low gets 512 in Battle and keeps it in
        // the Lobby, for which the table has no row.
        CharacterShadowController[] early = [Character("hero", true), Character("rival", false), Character("ox", null), Character("hero_low", true)];
        settings.SetCurrentSceneType((int)SceneType.Battle);
        Assert.Equal([2048, 1024, 0, 512], MapSizes(early));

        CharacterShadowController[] late = [Character("hero", false), Character("ox", null)];
        // Major is false when this hero wakes and turns true before a frame has run. The expected
        // 2048 therefore needs the value to be read after waking.
        late[0].GameObject.GetComponentInChildren<Animator>()!.SetBool("Major", true);
        late[1].GameObject.SetActive(false); // it waits in a pool
        MainLoop.RunFrame(0.02f);
        late[1].GameObject.SetActive(true);
        MainLoop.RunFrame(0.02f);
        MainLoop.RunFrame(0.02f);
        Assert.Equal([2048, 0], MapSizes(late));
        Assert.Equal(1u, early[2].GameObject.GetComponentInChildren<Renderer>()!.RenderingLayerMask); // it still throws into the cascades

        // The destroyed hero must not disturb the change of scene that follows, which still has to
        // reach the four early characters.
        EngineObject.DestroyImmediate(late[0].GameObject);
        settings.SetCurrentSceneType((int)SceneType.Lobby);
        Assert.Equal([0, 0, 0, 512], MapSizes(early));
    }

    [Fact]
    public void One_shader_keyword_is_on_and_only_active_settings_count()
    {
        PerformanceClassificationManager manager = PerformanceClassificationManager.GetInstance();
        string[] On() => [.. manager.ShaderLevelToArray().Select(PerformanceClassificationManager.ShaderLevelToKeyworld).Where(Shader.IsKeywordEnabled)];
        // No pack is set at this point, so applying gives one warning and switches no keyword on.
        manager.ApplyPerformanceData();
        Assert.Empty(On());
        Assert.Single(Warnings);

        // One bad setting must not stop the others. The first logs an error, the null and the
        // inactive one are passed over, and Half still sets the mipmap limit to 1.
        PerformanceClassificationDataPack pack = Level(AssetQualityLevel.High,
            new SceneQualitySetting { resolution = default }, // fails
            new TextureQualitySetting { textureRes = TextureQualitySetting.TextureRes.Half }, null,
            new TextureQualitySetting { textureRes = TextureQualitySetting.TextureRes.Eighth, active = false }).qualityData!;
        manager.SetPerformanceDataPack(pack);
        manager.ApplyPerformanceData();
        Assert.Single(TakeErrors());
        Assert.Equal(["SHADERQUALITY_PC"], On());
        Assert.Equal((1, true), (Texture.GlobalMipmapLimit, manager.isValid()));

        // The keyword follows the shaderQuality stored in a level and not the level itself, so Low
        // with the value 1 gives SHADERQUALITY_MEDIUM. The removed Medium cannot be entered: the
        // current level stays Low and isValid turns false. High, which now holds VeryHigh, brings
        // back the keyword that VeryHigh gave before.
        pack.leveledData["Low"]!.shaderQuality = (PerformanceLevel)1;
        pack.leveledData["High"]!.shaderQuality = PerformanceLevel.VeryHigh;
        pack.leveledData.Remove("Medium");
        manager.ChangeLevelAndApply(PerformanceLevel.Low);
        manager.ChangeLevelAndApply(PerformanceLevel.Medium);
        Assert.Equal(["SHADERQUALITY_MEDIUM"], On());
        Assert.Equal((PerformanceLevel.Low, false), (manager.GetCurLevel(), manager.isValid()));
        manager.ChangeLevelAndApply(PerformanceLevel.High);
        Assert.Equal(["SHADERQUALITY_PC"], On());
    }

    [Fact]
    public void Pipeline_settings_only_lower_but_switch_features_both_ways()
    {
        // This renderer comes second in the asset's list, after a null that applying a setting has
        // to get past.
        var renderer = new FrameGraphRendererData
        {
            renderScale = 0.8f, antiAliasingMethod = AntiAliasingMethod.FXAA,
            m_RenderFeatures = [new BloomFeature { Name = "BloomFeature", isActive = false }, new UberPostFeature { Name = "UberPostFeature", isActive = false }],
        };
        var asset = new DrovanRenderPipelineAsset { rendererDataList = [null, renderer], useRenderPass = true };
        QualitySettings.PipelineAsset = asset;
        // No scale is given here, so 0.8 stays, and the unknown feature costs only a warning. FXAA
        // gives way to MSAA, but MSAA does not give way to TAA in the next setting, whose scale of
        // 0.7 is taken because it is lower. HDR stays off although that second setting does not
        // mention it.
        new RenderPipelineSetting { antiAliasingMethod = AntiAliasingMethod.MSAA, supportHDR = false, rendererFeatureDict = { ["Nothing"] = true } }.ApplyCustomSetting();
        Assert.Equal((0.8f, AntiAliasingMethod.MSAA, Downsampling._2xBilinear), (renderer.RenderScale, renderer.AAMethod, renderer.OpaqueDownsampling));
        Assert.Equal(["Can't find render feature: Nothing"], Warnings);
        new RenderPipelineSetting { renderScale = 0.7f, antiAliasingMethod = AntiAliasingMethod.TAA, opaqueDownsampling = Downsampling._4xBox }.ApplyCustomSetting();
        Assert.Equal((0.7f, AntiAliasingMethod.MSAA, Downsampling._4xBox), (renderer.RenderScale, renderer.AAMethod, renderer.OpaqueDownsampling));
        Assert.Equal((false, false, true), (asset.supportHDR, asset.useRenderPass, asset.IsDirty));

        var post = new PostProcessSetting { volumeProfile = new VolumeProfile(), postProcessDict = { ["BloomFeature"] = true } };
        // The second call must not add another volume, since Assert.Single below fails when it
        // finds two with this name.
        post.ApplyCustomSetting();
        post.ApplyCustomSetting();
        Assert.Same(post.postProcessStatus, ((UberPostFeature)renderer.m_RenderFeatures[1]).m_FeatureData.postProcessStatus);
        Assert.Equal(1000, Assert.Single(ObjectRegistry.All<Volume>(), static v => v.Name == "PostProcessSettingVolume").Priority);
        // BloomFeature is not named here, although the setting before had asked for it. It still
        // ends up off, and the volume is removed.
        new PostProcessSetting { enablePostProcessing = false, postProcessDict = { ["UberPostFeature"] = false } }.ApplyCustomSetting();
        Assert.True(GameObject.Find("PostProcessSettingVolume") == null);
        Assert.Equal((false, false), (renderer.IsPostProcessingEnable, renderer.GetFeatureStatus("BloomFeature")));
    }

    [Theory]
    [InlineData(SceneQualitySetting.ResolutionAdaptType.Width, 1280, 576, 1000, 500)]
    [InlineData(SceneQualitySetting.ResolutionAdaptType.Height, 1600, 720, 1000, 500)]
    public void The_scene_setting_sizes_the_picture_and_the_view(SceneQualitySetting.ResolutionAdaptType side, int width, int height, int smallWidth, int smallHeight)
    {
        // The native picture is 20 by 9. Width keeps 1280 and gets the height from 1280 * 1080 /
        // 2400 = 576; Height keeps 720 and gets the width from 720 * 2400 / 1080 = 1600.
        Screen.SetPictureSize(2400, 1080);
        Camera camera = new GameObject("eye") { Tag = "MainCamera" }.AddComponent<Camera>()!;
        var setting = new SceneQualitySetting
        {
            resolution = new(1280, 720), resolutionAdaptType = side, fixedUpdateRate = 0.05f, maxCullDistance = 200,
            layerDatas = [.. new[] { 256, 1, 12, 0, -1 }.Select(static mask => new LayerData { layer = mask, distance = 60 })],
        };
        setting.ApplyCustomSetting();
        setting.ApplyCustomSetting();
        Assert.Equal((width, height, 0.05f, 0.05f, 200), (Screen.Width, Screen.Height, Time.FixedDeltaTime, Time.MaximumDeltaTime, camera.FarClipPlane));
        // The five masks give the distance of 60 to layers 4 and 8 alone. 256 is bit 8, while 0
        // and -1 must neither fail nor spread the distance to further layers.
        Assert.Equal([4, 8], camera.LayerCullDistances.Index().Where(static layer => layer.Item == 60).Select(static layer => layer.Index));
        // The new window is narrower than 1280 and lower than 720, so neither way of fitting
        // enlarges it, and the picture takes the window's own size.
        new ScalabilitySettings().SetNativeWindowResolution(smallWidth, smallHeight);
        Assert.Equal((smallWidth, smallHeight), (Screen.Width, Screen.Height));
    }
}
