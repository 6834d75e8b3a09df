namespace Game.Client;

/// <summary>
/// The script's side of objects that both sides know. The system names a twin by 8 bytes that mean nothing to it; they
/// are never 0 and never used again, so a late call for a freed twin finds nothing.
/// </summary>
internal sealed class Twins
{
    private readonly Dictionary<long, object> _twins = [];
    private long _last;

    internal long Add(object twin)
    {
        _twins.Add(++_last, twin);
        return _last;
    }

    internal T? Find<T>(long address) where T : class => _twins.GetValueOrDefault(address) as T;

    internal void Remove(long address) => _twins.Remove(address);
}
