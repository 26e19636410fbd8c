using Engine.Content;
using Engine.Objects;
using R3;
using Talvik.Abilities;
using Talvik.Fight;

namespace Talvik.Chests;

/// <summary>
/// What players get if they smash in time the thing that it belongs to. Its sign names that: nobody is to take it for a threat.
/// </summary>
public class Offer : Behaviour
{
    /// <summary>Such as "Heals all".</summary>
    [Authored] private string _name = "";

    /// <summary>What is told if nobody took it, such as "They drank it!". Nothing if players would not see what that has done.</summary>
    [Authored] private string _lost = "";

    public virtual string Name => _name;

    /// <summary>What its sign says: what to do, and what that brings.</summary>
    public string Call => $"Hit it: {char.ToLowerInvariant(Name[0])}{Name[1..]}";

    public virtual string Lost => _lost;

    /// <summary>None if whatever makes this blow has nothing to offer.</summary>
    public static Offer? Of(Ability blow) => blow.AbilitySource.Stats?.Object.GetBelow<Offer>(withInactive: true);

    /// <summary>Each one that nobody took.</summary>
    public static Observable<Offer> ObserveLost(CombatService combat) =>
        GreatBlows.ObserveEnds(combat, AbilityPhase.InProgress).Select(Of).Where(static offer => offer != null).Select(static offer => offer!);
}
