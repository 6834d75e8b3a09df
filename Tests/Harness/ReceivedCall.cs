using System.Globalization;
using Game.Client;
using Tulk;

namespace Tests.Harness;

/// <summary>A call that the script received. As text: its name, then its arguments, such as "ComAlloc t2 t3 7".</summary>
internal sealed record ReceivedCall(MethodSigScript Id, byte[] Arguments)
{
    // t twin, i int32, f float32, b byte, s text. What is not listed here, or follows, shows as hexadecimal bytes.
    private static string LayoutOf(MethodSigScript id) => id switch
    {
        MethodSigScript.OnEnginePauseChanged => "b",
        MethodSigScript.CallbackInvokeManaged => "i",
        MethodSigScript.GODoEvent or MethodSigScript.GODoUIEvent or MethodSigScript.GODoColliderEvent => "tb",
        MethodSigScript.GODoTriggerEvent => "tbt",
        MethodSigScript.SceneManagerAsyncLoadInvoke => "sf",
        MethodSigScript.SceneManagerAsyncUnloadInvoke => "if",
        MethodSigScript.AssetOnLoadFailed => "ss",
        MethodSigScript.AssetUpgradeToFileAssets or MethodSigScript.CppComAlloc => "ts",
        MethodSigScript.ComAlloc => "tti",
        MethodSigScript.FireAnimationEvent => "tssif",
        MethodSigScript.SDK_Bridge => "i",
        MethodSigScript.ObjectFreeNativePtr or MethodSigScript.AssetOnLoadCallback or MethodSigScript.GODoCCEvent => "t",
        >= MethodSigScript.DynamicBoneColliderSetParams and <= MethodSigScript.DynamicBoneDrawGizmosSelected => "t",
        >= MethodSigScript.AssetPrefabAlloc and <= MethodSigScript.AssetLightProbesAlloc => "si",
        >= MethodSigScript.AnimationCurveAlloc and <= MethodSigScript.GradientAlloc => "i",
        MethodSigScript.GOAlloc or MethodSigScript.NavMeshPathAlloc => "i",
        _ => "",
    };

    /// <summary>Whether the system waits for the address of a twin. Its handle stands last then.</summary>
    internal bool AsksForTwin => Id is MethodSigScript.GOAlloc or MethodSigScript.ComAlloc or MethodSigScript.NavMeshPathAlloc
        or (>= MethodSigScript.AnimationCurveAlloc and <= MethodSigScript.GradientAlloc)
        or (>= MethodSigScript.AssetPrefabAlloc and <= MethodSigScript.AssetLightProbesAlloc);

    /// <summary>The arguments from the first on.</summary>
    internal MessageReader Read() => new(Arguments);

    public override string ToString()
    {
        List<string> text = [Id.ToString()];
        MessageReader arguments = Read();
        foreach (char kind in LayoutOf(Id))
        {
            text.Add(kind switch
            {
                't' => arguments.Read<Twin>().ToString(),
                'i' => arguments.Read<int>().ToString(CultureInfo.InvariantCulture),
                'f' => arguments.Read<float>().ToString(CultureInfo.InvariantCulture),
                'b' => arguments.Read<byte>().ToString(CultureInfo.InvariantCulture),
                _ => $"\"{arguments.ReadText()}\"",
            });
        }

        if (!arguments.IsAtEnd)
            text.Add(Convert.ToHexString(arguments.ReadRest()));
        return string.Join(' ', text);
    }
}
