using System.Diagnostics;

namespace Benchmarks;

/// <summary>Times batches of operations and prints a line with the median of many rounds.</summary>
internal static class Measure
{
    private const int Rounds = 101;
    private const double WarmUpSeconds = 1.5; // the compiler's last stage follows in the background

    internal static void Report(string name, int operations, Action batch)
    {
        long began = Stopwatch.GetTimestamp();
        while (Stopwatch.GetElapsedTime(began).TotalSeconds < WarmUpSeconds)
            batch();

        var times = new double[Rounds];
        long allocated = GC.GetTotalAllocatedBytes(precise: true);
        for (int i = 0; i < Rounds; i++)
        {
            long start = Stopwatch.GetTimestamp();
            batch();
            times[i] = Stopwatch.GetElapsedTime(start).TotalNanoseconds / operations;
        }
        allocated = GC.GetTotalAllocatedBytes(precise: true) - allocated;
        Array.Sort(times);
        double median = times[Rounds / 2];
        Console.WriteLine($"{name,-40} {median,10:N0} ns  {1e9 / median,12:N0} /s  {(double)allocated / operations / Rounds,10:N0} bytes");
    }
}
