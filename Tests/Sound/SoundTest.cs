using System.Numerics;
using Engine;
using SoundEngine;
using Tulk.Audio;

namespace Tests.Sound;

/// <summary>
/// The base of tests that listen. The audio runs as in the game, on a copy of <see cref="TestBanks"/> that a test may
/// damage. An error in the log fails the test unless it is taken.
/// </summary>
public abstract class SoundTest : IDisposable
{
    private readonly LogCapture _log = new();
    private readonly GameObject _root = new("sound test", typeof(Ticker));

    protected SoundTest(bool start = true)
    {
        TestBanks.Write(Folder);
        Settings = new SoundSettings { BankPath = Folder };
        if (start)
            Start();
    }

    internal static WwiseAudioManager Audio => WwiseAudioManager.Instance;

    internal string Folder { get; } = Directory.CreateTempSubdirectory("banks").FullName;

    internal SoundSettings Settings { get; }

    internal WwiseBanksManifest Manifest { get; } = TestBanks.Manifest();

    internal Ear Ear { get; } = new();

    internal IEnumerable<string> LogLines => _log.Lines.Select(static line => line.Message);

    internal static IEnumerable<string> LoadedBanks => WwiseResourceManager.Instance.LoadedSoundBankItemDict.Keys.Order();

    internal static List<uint> PlayingIds(string eventName)
    {
        List<uint> ids = [];
        Audio.WwisePlayingIDManager.GetPlayingID(eventName, null, ids);
        return ids;
    }

    internal bool Start()
    {
        WwiseAudioManager.IsGameRunning = true;
        return Audio.Init(Settings, Manifest);
    }

    /// <summary>An object that ends with the test.</summary>
    internal GameObject At(float x = 0, float y = 0, float z = 0)
    {
        var made = new GameObject("emitter");
        made.Transform.SetParent(_root.Transform);
        made.Transform.Position = new Vector3(x, y, z);
        return made;
    }

    /// <summary>A component that is set up before it is enabled, as one from a template is.</summary>
    internal static T Add<T>(GameObject owner, Action<T> setUp) where T : Component
    {
        owner.SetActive(false);
        T component = owner.AddComponent<T>()!;
        setUp(component);
        owner.SetActive(true);
        return component;
    }

    internal bool HasLogged(string text) => _log.Has(text);

    internal string[] TakeErrors()
    {
        string[] errors = [.. _log.Errors];
        _log.Clear();
        return errors;
    }

    public virtual void Dispose()
    {
        GC.SuppressFinalize(this);
        EngineObject.DestroyImmediate(_root);
        Audio.EnableSpatialAudio(false);
        Audio.UnInit();
        Audio.WwiseProvider = null;
        WwiseAudioManager.IsGameRunning = false;
        foreach (EngineObject made in (EngineObject[])[WwiseEnvironmentManager.Instance.EmitterRootObject, Settings, Manifest])
            EngineObject.DestroyImmediate(made);
        Ear.Dispose();
        _log.Dispose();
        Directory.Delete(Folder, recursive: true);
        if (TakeErrors() is [_, ..] errors)
            throw new InvalidOperationException("The test left errors in the log: " + string.Join(Environment.NewLine, errors));
    }

    private sealed class Ticker : SceneComponent
    {
        protected override void Update() => Audio.Tick();
    }
}
