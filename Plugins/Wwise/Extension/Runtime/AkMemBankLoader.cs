using System.Runtime.InteropServices;
using Engine;
using SoundEngine;

namespace Tulk.Audio;

/// <summary>Loads one bank from bytes. The sound engine takes a copy, so they are pinned for that call only.</summary>
public sealed class AkMemBankLoader : SceneComponent
{
    private const int AK_BANK_PLATFORM_DATA_ALIGNMENT = 16;

    /// <summary>These two only make up <see cref="BankPath"/>: the component fetches nothing by itself.</summary>
    public string bankName = "";
    public bool isLocalizedBank;

    private string m_bankPath = "";
    private uint ms_bankID;
    private nint ms_pInMemoryBankPtr;
    private GCHandle ms_pinnedArray;

    public string SoundBankName { get; private set; } = "";

    /// <summary>0 while no bank is loaded.</summary>
    public uint BankID => ms_bankID;

    public string BankPath => m_bankPath;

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
        return true;
    }

    protected override void Start() =>
        m_bankPath = "file://" + Path.Combine(AkBasePathGetter.Get().SoundBankBasePath, isLocalizedBank ? SoundSystem.Language : "", bankName);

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
