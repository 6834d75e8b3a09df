namespace Voice;

/// <summary>A volume from 0 to 400, where 100 leaves the sound as it is.</summary>
internal sealed class Volume
{
    internal float Gain { get; private set; } = 1;

    internal int Set(int percent)
    {
        if (percent is < 0 or > 400)
            return Result.Refused;
        Gain = percent / 100f;
        return Result.Done;
    }
}
