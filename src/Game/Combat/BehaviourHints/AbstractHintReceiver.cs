/*
 * Keeps the set of hints that affect a receiver now; the hints themselves add and remove their
 * entries, and subclasses read ActiveHints to act on them.
 */
using Engine.Objects;
using R3;
using Talvik.Common.Collections;

namespace Talvik.BehaviourHints;

public interface IHintReceiver<in THint>
{
    void AddHint(THint hint);
    void RemoveHint(THint hint);
}

/// <summary>Knows the hints that reach it now.</summary>
public abstract class AbstractHintReceiver<THint> : Behaviour, IHintReceiver<THint> where THint : class
{
    private readonly WatchedSet<THint> _activeHints = new();

    public THint[] ActiveHints => _activeHints.Values;
    public Observable<THint[]> ObserveActiveHints => _activeHints.ObserveValues;

    public virtual void AddHint(THint hint) => _activeHints.Add(hint);

    /// <summary>
    /// Also called for a hint that was never added, when it is inhibited from the start.
    /// </summary>
    public virtual void RemoveHint(THint hint) => _activeHints.Remove(hint);
}
