using Talvik.Roster;
using Talvik.Stats;

namespace Talvik.Entities;

// Foes put heroes under things, and any friend gets them out.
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

    /// <summary>Whether a friend is on the way to clear that away, or does so already.</summary>
    public bool IsBeingFreed => Load is { } load && IsAnybodyComing(load);

    /// <summary>What lies on a friend to whom nobody runs yet, if this hero is free to. Whoever is about to fall comes first, and then healers.</summary>
    public BaseStats? FindLoadToClear()
    {
        if (OwningParty is not { } party || Stats.IsIncapacitated || RunsToStop != null || Digs != null) return null;
        Character? first = null;
        foreach (var friend in party.Members)
            if (friend.Load is { } load && !IsAnybodyComing(load) && (first == null || friend.IsNeededBefore(first))) first = friend;
        return first?.Load;
    }

    private bool IsNeededBefore(Character other) => Stats.NeedsHelp || other.Stats.NeedsHelp
        ? Stats.HealthShare < other.Stats.HealthShare : Config.Role == CharacterRole.Healer;

    /// <summary>A friend has cleared it away. Both the hero and the player are glad of it.</summary>
    public void GetOut()
    {
        Movement.Cheer(atLength: false);
        _freed.Publish(this);
    }

    /// <summary>Whether somebody of the squad is on the way to clear this away, or does so already.</summary>
    internal bool IsAnybodyComing(BaseStats load)
    {
        foreach (var friend in OwningParty?.Members ?? [])
            if (friend.Digs == load) return true;
        return false;
    }
}
