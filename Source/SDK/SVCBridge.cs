using Drovan;
using Tulk.Impl;

namespace Tulk.SDK;

/// <summary>The script's way to the shader warm-up. Until the quality settings have loaded, its requests are lost.</summary>
public static partial class SVCBridge
{
    private static ScalabilitySettings? Settings => QualitySettingsImpl.scalability_settings;

    public static void Bind()
    {
        _ = Settings; // starts their load

        BindHandlers();
    }

    private static partial void BindHandlers();

    /// int SVCSig, as in platform-services.md -> bool for IsSupport and IsExecutingWarmup
    [Serves(MethodSigCS.SVC_Bridge)]
    private static void Bridge(MemoryStore store)
    {
        var request = store.Read<SVCSig>();
        switch (request)
        {
            case SVCSig.IsSupport:
                SharedInvokeStack.Return(true);
                break;
            case SVCSig.SetRecordTag:
                break;
            case SVCSig.IsExecutingWarmup:
                SharedInvokeStack.Return(Settings != null && Settings.IsExecutingWarmup());
                break;
            case SVCSig.WarmupShaderAsync:
                if (Settings != null)
                    Settings.WarmupShaderAsync();
                break;
            case SVCSig.StopWarmupShader:
                if (Settings != null)
                    Settings.CancelWarmupShader();
                break;
            default:
                SDKBridge.Refuse(request);
                break;
        }
    }
}
