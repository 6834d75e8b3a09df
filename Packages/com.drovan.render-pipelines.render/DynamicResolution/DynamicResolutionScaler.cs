using Engine;

namespace Drovan.Rendering;

/// <summary>
/// Finds from measured frame times at which share of the allowed range to draw. It lowers the share after some frames
/// over budget and raises it slowly while there is room. Times are in milliseconds unless a name says otherwise.
/// </summary>
public sealed class DynamicResolutionScaler
{
    private const double Tolerance = 5.0;
    private const uint ScaleRaiseCounterSmallIncrement = 3;
    private const uint ScaleRaiseCounterBigIncrement = 10;
    private const double HeadroomThreshold = 0.06;
    private const double DeltaThreshold = 0.035;
    private const double ScaleIncreaseBasis = 0.035;
    private const double ScaleIncreaseSmallFactor = 0.25;
    private const double ScaleIncreaseBigFactor = 2.0;
    private const double ScaleHeadroomClampMin = 0.1;
    private const double ScaleHeadroomClampMax = 1.0;
    private const double updateInterval = 0.1; // seconds
    private const double UpScaleSpeed = 3.0;
    private const uint ExceedLimit = 4;

    public double targetFrameRate = 60;
    public double targetFrameTime = 16.66666;
    public uint ScaleRaiseMinPeriod = 10;
    public float CurrentScaleFactor = 1;

    private double LastFrameTime; // seconds since start-up
    private uint exceedCount;
    private uint FrameCount;
    private double FrameTime;
    private double FrameTimeDelta;
    private uint ScaleRaiseCounter;

    /// <summary>Once a frame: the share of the range between the smallest and the largest resolution.</summary>
    public static float GetDynamicResScale(DynamicResolutionScaler scaler)
    {
        // A little faster than asked, so that there is room; a target of almost nothing asks for no scaling at all.
        scaler.targetFrameRate = Math.Max(App.TargetFrameRate - 5, 1);
        scaler.targetFrameTime = 1000 / scaler.targetFrameRate;
        if (scaler.GetFrameStats())
            scaler.Adapt();
        return scaler.CurrentScaleFactor;
    }

    /// <summary>Counts a frame. True when a window of frames is complete and its mean is known.</summary>
    public bool GetFrameStats() => GetFrameStats(Time.RealtimeSinceStartup);

    internal bool GetFrameStats(double now)
    {
        FrameCount++;
        if (now <= LastFrameTime + updateInterval)
            return false;
        double mean = (now - LastFrameTime) * 1000 / FrameCount;
        FrameCount = 0;
        LastFrameTime = now;
        if (FrameTime != 0)
            FrameTimeDelta = mean - FrameTime;
        FrameTime = mean;
        return true;
    }

    internal void Adapt()
    {
        double headroom = targetFrameTime - FrameTime;
        double ratio = headroom / targetFrameTime;
        if (headroom < 0)
        {
            exceedCount++;
            if (exceedCount >= ExceedLimit)
            {
                ScaleRaiseCounter = 0;
                ChangeFactor(ratio);
            }
            return;
        }

        exceedCount = 0;
        if (FrameTimeDelta > headroom + Tolerance)
        {
            ScaleRaiseCounter = 0;
            ChangeFactor(-FrameTimeDelta / targetFrameTime);
            return;
        }
        if (FrameTimeDelta < 0)
            ScaleRaiseCounter += ScaleRaiseCounterBigIncrement;
        else if (headroom > targetFrameTime * HeadroomThreshold && FrameTimeDelta < targetFrameTime * DeltaThreshold)
            ScaleRaiseCounter += ScaleRaiseCounterSmallIncrement;
        if (ScaleRaiseCounter < ScaleRaiseMinPeriod)
            return;
        double room = (Math.Clamp(ratio, ScaleHeadroomClampMin, ScaleHeadroomClampMax) - ScaleHeadroomClampMin)
            / (ScaleHeadroomClampMax - ScaleHeadroomClampMin);
        double factor = ScaleIncreaseSmallFactor + room * (ScaleIncreaseBigFactor - ScaleIncreaseSmallFactor);
        ChangeFactor(factor * ScaleIncreaseBasis * UpScaleSpeed);
        ScaleRaiseCounter = 0;
    }

    private void ChangeFactor(double by) => CurrentScaleFactor = (float)Math.Clamp(CurrentScaleFactor + by, 0, 1);
}
