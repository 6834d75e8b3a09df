using System.Collections;
using System.Diagnostics;
using System.Reflection;
using Engine;
using kelprtc;
using Tests.Harness;
using Voice;
using Xunit;

namespace Tests.VoiceChat;

/// <summary>Each test has an application id of its own, so that runs side by side never meet, and devices of its own.</summary>
public abstract class VoiceTest : ScriptTest
{
    private readonly ISoundDevices _systemDevices = VoiceLibrary.Devices;
    private readonly List<Member> _members = [];

    protected VoiceTest() => VoiceLibrary.Devices = Devices;

    internal string AppId { get; } = Guid.NewGuid().ToString();

    internal FakeDevices Devices { get; } = new();

    /// <summary>Has no native engine before <see cref="CreateEngine"/>.</summary>
    internal RTCEngine Wrapper { get; } = new();

    /// <summary>The library's thread writes to the log too.</summary>
    internal string[] Lines
    {
        get
        {
            lock (EngineLog.Lines)
                return [.. EngineLog.Lines.Select(line => line.Message)];
        }
    }

    /// <summary>Runs frames until another thread or process has done its part.</summary>
    internal static void Until(Func<bool> isDone, string what = "")
    {
        long began = Stopwatch.GetTimestamp();
        for (MainLoop.RunFrame(0.01f); !isDone(); MainLoop.RunFrame(0.01f))
        {
            Assert.True(Stopwatch.GetElapsedTime(began).TotalSeconds < 90, "Waited in vain. " + what);
            Thread.Sleep(2);
        }
    }

    /// <summary>A value with all its fields and items; enumerations and flags as numbers.</summary>
    internal static string Show(object? value) => value switch
    {
        null => "null",
        string or Voice.Text => value.ToString()!,
        bool flag => flag ? "1" : "0",
        Enum named => named.ToString("D"),
        IEnumerable items => $"[{string.Join(' ', items.Cast<object?>().Select(Show))}]",
        _ when value.GetType().IsPrimitive => value.ToString()!,
        _ => $"{{{string.Join(' ', FieldsOf(value.GetType()).Select(field => Show(field.GetValue(value))))}}}",
    };

    internal static FieldInfo[] FieldsOf(Type type) => type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic);

    internal void CreateEngine() => Assert.Equal(0, Wrapper.CreateRTCEngine(new RTCEngineParams { AppID = AppId }));

    internal void UntilLogged(string text) => Until(() => Lines.Any(line => line.Contains(text)), text);

    /// <summary>Another program in the room, which pushes and pulls its sound.</summary>
    internal Member Join(string user, string room = "hall", string? appId = null)
    {
        var member = new Member(appId ?? AppId, room);
        _members.Add(member);
        member.UseExternalSound();
        Assert.Equal(0, member.Join(user));
        return member;
    }

    public override void Dispose()
    {
        GC.SuppressFinalize(this);
        Exports.Watcher = null;
        _members.ForEach(member => member.Dispose());
        RtcVideo.Destroy();
        Wrapper.Release();
        MainLoop.RunFrame(0.01f); // delivers what is still queued
        RTCEngine._instance = null;
        VoiceLibrary.Devices = _systemDevices;
        Permissions.Reset();
        base.Dispose();
    }
}
