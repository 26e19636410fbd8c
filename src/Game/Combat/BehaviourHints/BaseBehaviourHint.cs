using Engine.Content;
using Engine.Objects;
using Engine.Streams;
using R3;
using Talvik.Common.Collections;

namespace Talvik.BehaviourHints;

/// <summary>Something in a scene that steers receivers without code. This base lets a group hold hints of any kind.</summary>
public abstract class AbstractBehaviourHint : Behaviour;

/// <summary>A hint that reaches every receiver it affects, except while an inhibitor holds it back.</summary>
public abstract class BaseBehaviourHint<THint, TReceiver> : AbstractBehaviourHint
    where THint : BaseBehaviourHint<THint, TReceiver>
    where TReceiver : class, IHintReceiver<THint>
{
    /// <summary>Inhibitors on other objects; those on the hint's own object count by themselves.</summary>
    [Authored] private AbstractHintInhibitor<TReceiver>[] _extraInhibitors = [];

    private readonly WatchedSet<TReceiver> _receivers = new();
    private readonly Dictionary<TReceiver, bool> _inhibited = [];
    private readonly CurrentValue<KeyValuePair<TReceiver, bool>[]> _observeInhibited = new([]);
    private AbstractHintInhibitor<TReceiver>[]? _allInhibitors;

    public TReceiver[] Receivers => _receivers.Values;
    public Observable<TReceiver[]> ObserveReceivers => _receivers.ObserveValues;

    /// <summary>For each affected receiver, whether the hint is held back from it.</summary>
    public IReadOnlyDictionary<TReceiver, bool> Inhibited => _inhibited;
    public Observable<KeyValuePair<TReceiver, bool>[]> ObserveInhibited => _observeInhibited;

    public void StartAffecting(TReceiver receiver)
    {
        _receivers.Add(receiver);
        Refresh(receiver);
    }

    public void StopAffecting(TReceiver receiver)
    {
        _receivers.Remove(receiver);
        if (!_inhibited.Remove(receiver)) return;
        receiver.RemoveHint((THint)this);
        _observeInhibited.Value = [.. _inhibited];
    }

    protected override void OnFrame()
    {
        foreach (var receiver in Receivers) Refresh(receiver);
    }

    protected override void OnDisabled()
    {
        foreach (var receiver in Receivers) StopAffecting(receiver);
    }

    private void Refresh(TReceiver receiver)
    {
        bool inhibited = ShouldInhibit(receiver);
        if (_inhibited.TryGetValue(receiver, out bool before) && before == inhibited) return;
        _inhibited[receiver] = inhibited;
        if (inhibited) receiver.RemoveHint((THint)this);
        else receiver.AddHint((THint)this);
        _observeInhibited.Value = [.. _inhibited];
    }

    private bool ShouldInhibit(TReceiver receiver)
    {
        foreach (var inhibitor in _allInhibitors ??= [.. Object.Behaviours.OfType<AbstractHintInhibitor<TReceiver>>(), .. _extraInhibitors])
            if (inhibitor.ShouldInhibitFor(receiver)) return true;
        return false;
    }
}

/// <summary>Holds a hint back from some receivers.</summary>
public abstract class AbstractHintInhibitor<TReceiver> : Behaviour
{
    public abstract bool ShouldInhibitFor(TReceiver receiver);
}
