using Game.Client;
using Tulk;
using Tulk.SDK;

namespace Game.Calls;

/// <summary>Compiles the shaders of the current quality level over the next frames, such as behind a loading screen.</summary>
internal static class ShaderWarmup
{
    public static bool IsSupported => Send(SVCSig.IsSupport).Read<bool>();

    public static bool IsRunning => Send(SVCSig.IsExecutingWarmup).Read<bool>();

    /// <summary>Does nothing before the quality settings have loaded, which takes the first few frames.</summary>
    public static void Start() => Send(SVCSig.WarmupShaderAsync);

    public static void Stop() => Send(SVCSig.StopWarmupShader);

    private static MessageReader Send(SVCSig request) => Call.To(MethodSigCS.SVC_Bridge).With(request).Send();
}
