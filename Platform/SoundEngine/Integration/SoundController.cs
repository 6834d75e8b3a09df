using Engine;

namespace SoundEngine;

/// <summary>The application's own way of starting and ending the sound engine.</summary>
public interface ISoundStartup
{
    bool InitializeSoundEngine();

    void TerminateSoundEngine();

    /// <summary>Whether the engine outlives its initializer.</summary>
    bool ShouldKeepSoundEngineEnabled();
}

/// <summary>Ties the sound engine to the program's life: its start, its frames, its focus and its end.</summary>
public static class SoundController
{
    private static SoundInitializer? _owner;

    /// <summary>Set, with <see cref="Startup"/>, before a <see cref="SoundInitializer"/> wakes.</summary>
    public static SoundSettings? Settings { get; set; }

    public static ISoundStartup? Startup { get; set; }

    /// <summary>Off: nothing is heard while another window has the focus.</summary>
    public static bool PlaysWithoutFocus { get; set; } = true;

    /// <summary>Forgets the start-up too: an initializer that content brings along must not start the engine behind the application's back.</summary>
    public static void Terminate()
    {
        ISoundStartup? startup = Startup;
        (_owner, Startup) = (null, null);
        startup?.TerminateSoundEngine();
    }

    /// <summary>The initializer that has started the engine drives it; others do nothing.</summary>
    internal static void Attach(SoundInitializer initializer)
    {
        if (_owner != null && SoundSystem.IsInitialized)
            return;
        _owner = initializer;
        EngineObject.DontDestroyOnLoad(initializer);
        if (!SoundSystem.IsInitialized)
            Startup?.InitializeSoundEngine();
    }

    internal static void Detach(SoundInitializer initializer)
    {
        if (ReferenceEquals(_owner, initializer) && Startup?.ShouldKeepSoundEngineEnabled() != true)
            Terminate();
    }

    internal static void Commit(SoundInitializer initializer, float seconds)
    {
        if (!ReferenceEquals(_owner, initializer))
            return;
        SoundSystem.Silence(App.IsPutAside || !(PlaysWithoutFocus || App.IsFocused));
        SoundSystem.Commit(seconds);
    }
}
