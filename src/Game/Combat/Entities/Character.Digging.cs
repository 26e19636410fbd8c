using Talvik.Stats;

namespace Talvik.Entities;

// Foes put heroes under things, and any friend gets them out: one who digs frees all.
public sealed partial class Character
{
    /// <summary>What lies on a friend, to whom this hero runs to clear it away.</summary>
    public BaseStats? Digs
    {
        get;
        set
        {
            field = value;
            Hurry();
        }
    }

    /// <summary>What lies on this hero, who can do nothing until it is gone. It is asked all the time and uses no memory.</summary>
    public BaseStats? Load
    {
        get
        {
            if (Stats.StatusEffects?.ActiveEffectInstancesValue is not { } running) return null;
            for (int i = 0; i < running.Count; i++)
                if (running[i] is { StatusEffect.EffectingStat: Stat.Stun, Source: BaseStats { IsDead: false } load }) return load;
            return null;
        }
    }

    /// <summary>Whether any friend is on the way to whoever is caught, or digs already.</summary>
    public bool IsAnybodyDigging
    {
        get
        {
            foreach (var friend in OwningParty?.Members ?? [])
                if (friend.Digs is { IsDestroyed: false, IsDead: false }) return true;
            return false;
        }
    }

    /// <summary>What lies on a friend, if this hero is free to clear it away and nobody does so yet.</summary>
    public BaseStats? FindLoadToClear()
    {
        if (OwningParty is not { } party || Stats.IsIncapacitated || RunsToStop != null || IsAnybodyDigging) return null;
        foreach (var friend in party.Members)
            if (friend.Load is { } load) return load;
        return null;
    }

    /// <summary>A friend has cleared it away. Both the hero and the player are glad of it.</summary>
    public void GetOut()
    {
        Movement.Cheer(atLength: false);
        _freed.Publish(this);
    }
}
