namespace Engine.Painting;

/// <summary>Remembers which stamp serves which wish, and forgets those that lost their place when they become many.</summary>
internal sealed class StampCache<TKey, TStamp> where TKey : notnull where TStamp : Stamp
{
    private readonly Dictionary<TKey, TStamp> _stamps = [];
    private int _limit = 4096;

    public bool TryFind(TKey key, out TStamp stamp) => _stamps.TryGetValue(key, out stamp!);

    public TStamp Keep(TKey key, TStamp stamp)
    {
        if (_stamps.Count >= _limit)
        {
            foreach (var (old, unused) in _stamps)
                if (unused.Page == null) _stamps.Remove(old);
            _limit = Math.Max(4096, _stamps.Count * 2);
        }
        return _stamps[key] = stamp;
    }
}
