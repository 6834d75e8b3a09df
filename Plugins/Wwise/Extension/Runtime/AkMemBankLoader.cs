using System.Collections;
using System.Runtime.InteropServices;
using Engine;
using SoundEngine;

namespace Tulk.Audio;

/// <summary>
/// Loads one bank from bytes: those that it is given, or those of the file that it names. The sound engine takes a copy, so
/// they are pinned for that call only.
/// </summary>
public sealed class AkMemBankLoader : SceneComponent
{
    private const int AK_BANK_PLATFORM_DATA_ALIGNMENT = 16;

    /// <summary>Between two looks at the request.</summary>
    private const int WaitMs = 50;

    private static readonly RoutineWait s_wait = RoutineWait.UnscaledSeconds(WaitMs / 1000f);
    private static readonly List<AkMemBankLoader> s_holders = [];

    /// <summary>A file in the folder of the banks, with its extension, which is fetched at the start. Empty: none.</summary>
    public string bankName = "";
    public bool isLocalizedBank;

    private string m_bankPath = "";
    private uint ms_bankID;
    private nint ms_pInMemoryBankPtr;
    private GCHandle ms_pinnedArray;
    private BankRequest? ms_www;

    public string SoundBankName { get; private set; } = "";

    /// <summary>0 while no bank is loaded.</summary>
    public uint BankID => ms_bankID;

    public bool LoadBank(string? soundBankName, byte[]? bankRawData)
    {
        if (bankRawData is null || string.IsNullOrEmpty(soundBankName))
            return false;
        SoundBankName = soundBankName;
        SoundResult result;
        uint bankID;
        try
        {
            uint size = AllocateAlignedBuffer(bankRawData);
            result = SoundSystem.LoadBank(ms_pInMemoryBankPtr, size, out bankID);
        }
        finally
        {
            FreePinnedArray();
        }

        if (result is not (SoundResult.Success or SoundResult.BankAlreadyLoaded))
        {
            WwiseLogManager.PrintLogError($"[AkMemBankLoader] 声音库\"{soundBankName}\"加载失败: \"{result}\".");
            return false;
        }
        ms_bankID = bankID;
        if (!s_holders.Contains(this))
            s_holders.Add(this);
        return true;
    }

    public bool UnloadBank()
    {
        if (ms_bankID == 0)
            return false;
        SoundResult result = SoundSystem.UnloadBank(ms_bankID);
        if (result != SoundResult.Success)
        {
            WwiseLogManager.PrintLogWarning($"[AkMemBankLoader] 声音库\"{SoundBankName}\"卸载失败: \"{result}\".");
            return false;
        }
        ms_bankID = 0;
        s_holders.Remove(this);
        return true;
    }

    internal static bool IsHeld(uint bankID, AkMemBankLoader? except = null) =>
        s_holders.Exists(loader => loader.ms_bankID == bankID && !ReferenceEquals(loader, except));

    protected override void Start()
    {
        m_bankPath = "file://" + Path.Combine(AkBasePathGetter.Get().SoundBankBasePath, isLocalizedBank ? SoundSystem.Language : "", bankName ?? "");
        if (!string.IsNullOrEmpty(bankName))
            StartRoutine(LoadFile());
    }

    /// <summary>The bank goes with its last holder.</summary>
    protected override void OnDestroy()
    {
        if (s_holders.Remove(this) && !IsHeld(ms_bankID) && !WwiseResourceManager.Instance.Holds(ms_bankID))
            SoundSystem.UnloadBank(ms_bankID);
    }

    private IEnumerator LoadFile()
    {
        ms_www = new BankRequest(m_bankPath);
        while (!ms_www.IsDone)
            yield return s_wait;
        if (ms_www.Bytes is null)
            WwiseLogManager.PrintLogError($"[AkMemBankLoader] 声音库\"{bankName}\"加载失败: \"{ms_www.Error}\".");
        else
            LoadBank(bankName, ms_www.Bytes);
        ms_www = null;
    }

    private uint AllocateAlignedBuffer(byte[] data)
    {
        ms_pInMemoryBankPtr = AlignedMemory.Pin(data, AK_BANK_PLATFORM_DATA_ALIGNMENT, out ms_pinnedArray);
        return (uint)data.Length;
    }

    private void FreePinnedArray()
    {
        if (ms_pinnedArray.IsAllocated)
            ms_pinnedArray.Free();
        ms_pInMemoryBankPtr = 0;
    }
}
