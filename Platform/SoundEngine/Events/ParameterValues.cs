namespace SoundEngine;

/// <summary>The parameters that have been set at one level: for all, for an object or for a playing id.</summary>
internal sealed class ParameterValues
{
    private Dictionary<uint, Glide>? _values;

    private readonly record struct Glide(float From, float To, double Start, float Seconds);

    internal void Set(uint parameter, float from, float to, double now, float seconds) =>
        (_values ??= [])[parameter] = new Glide(from, to, now, seconds);

    internal void Clear() => _values?.Clear();

    internal float? Find(uint parameter, double now)
    {
        if (_values is null || !_values.TryGetValue(parameter, out Glide glide))
            return null;
        double passed = now - glide.Start;
        return passed >= glide.Seconds ? glide.To : float.Lerp(glide.From, glide.To, (float)(passed / glide.Seconds));
    }
}
