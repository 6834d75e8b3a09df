/*
 * Sorts arrays by a comparison, with quicksort for long ranges and insertion sort for short ones.
 * QuickSort splits a range with Partition, recurses into the lower part and loops on the upper one
 * until at most eight elements are left, which InsertionSort finishes. Only InsertionSort is
 * stable, so equal elements may change places in a longer range.
 */
namespace Drovan.Rendering;

/// <summary>Sorts in place without allocating. Ends are inclusive.</summary>
public static class Sorting
{
    private const int ShortRange = 8;

    public static void QuickSort<T>(T[] data, Comparison<T> compare) => QuickSort(data, 0, data.Length - 1, compare);

    public static void QuickSort<T>(T[] data, int start, int end, Comparison<T> compare)
    {
        // Nine elements (0 to 8) are still split, eight are not. An empty array gives the end -1
        // and passes through both sorts untouched.
        while (end - start >= ShortRange)
        {
            int middle = Partition(data, start, end, compare);
            QuickSort(data, start, middle, compare);
            start = middle + 1;
        }
        InsertionSort(data, start, end, compare);
    }

    /// <summary>Equal elements keep their order.</summary>
    public static void InsertionSort<T>(Span<T> data, int start, int end, Comparison<T> compare)
    {
        for (int i = start + 1; i <= end; i++)
        {
            T moved = data[i];
            int place = i;
            for (; place > start && compare(moved, data[place - 1]) < 0; place--)
                data[place] = data[place - 1];
            data[place] = moved;
        }
    }

    /// <summary>Gives the end of the lower part.</summary>
    private static int Partition<T>(T[] data, int start, int end, Comparison<T> compare)
    {
        T pivot = Median3Pivot(data, start, start + (end - start) / 2, end, compare);
        for (int low = start, high = end; ; low++, high--)
        {
            // Median3Pivot leaves nothing greater at the start and nothing smaller at the end, so
            // neither scan runs out of the range. Both stop at equal elements: nine equal ones are
            // swapped in pairs until the scans meet at 4, which gives the even parts 0 to 4 and 5
            // to 8.
            while (compare(data[low], pivot) < 0)
                low++;
            while (compare(data[high], pivot) > 0)
                high--;
            // The result lies below the end, so the upper part is not empty and QuickSort's loop
            // gets shorter each time.
            if (low >= high)
                return high;
            (data[low], data[high]) = (data[high], data[low]);
        }
    }

    private static T Median3Pivot<T>(T[] data, int start, int pivot, int end, Comparison<T> compare)
    {
        // Two steps bring the smallest to the start, the third orders the other two: 3, 1, 2
        // becomes 2, 1, 3 and then 1, 2, 3.
        Order(ref data[start], ref data[end], compare);
        Order(ref data[start], ref data[pivot], compare);
        Order(ref data[pivot], ref data[end], compare);
        return data[pivot];
    }

    private static void Order<T>(ref T first, ref T second, Comparison<T> compare)
    {
        if (compare(second, first) < 0)
            (first, second) = (second, first);
    }
}
