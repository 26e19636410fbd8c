/*
 * Kills, resurrects and applies status effects to members of the local player's party. A stream of
 * members fills _partyMembers, the dropdown and the enabled state of the buttons. The commands
 * look up the chosen member through Member when pressed, so they act on the current party.
 */
using Engine.Injection;
using R3;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.DebugTools.Pages;

public sealed class DebugParty() : DebugPage("Party")
{
    [Inject] private IPartyService _partyService = null!;
    [Inject] private StatusEffectDatabase _statusEffectDatabase = null!;

    private Character[] _partyMembers = [];
    private int _partyMemberIndex;
    private TestStatusEffect _statusEffect;
    private float _statusEffectDuration = 60;

    /// <summary>
    /// An index left from a larger party gives null instead of throwing: index 3 with two members
    /// finds nobody.
    /// </summary>
    private BaseStats? Member => _partyMembers.ElementAtOrDefault(_partyMemberIndex)?.Stats;
    /// <summary>
    /// Null without a chosen effect or a member, so adding and removing then do nothing.
    /// </summary>
    private EntityStatusEffects? Effects => _statusEffect.StatusEffect == null ? null : Member?.Object.Get<EntityStatusEffects>();

    public void KillParty()
    {
        // The loop keeps the array it began with, even if a kill leads to a new member list.
        foreach (var member in _partyMembers) Kill(member.Stats);
    }

    public void KillMember() => Kill(Member);

    /// <summary>
    /// Heals by the full maximum health, with the member as its own source. Nothing is evaluated
    /// when there is no member.
    /// </summary>
    public void ResurrectMember() => Member?.ModifyHealth(new HealthChangedSource(Member, Member.GetStatValue(Stat.MaxHealth))
    {
        IgnoreDefence = true,
        IgnoreEvasion = true,
        Resurrect = true,
    });

    public void AddStatusEffect() => Effects?.AddStatusEffect(
        new StatusEffectConfig(_statusEffect.StatusEffect, _statusEffect.Modifier, _statusEffect.IsMultiplier, _statusEffectDuration),
            this);

    public void RemoveStatusEffect() => Effects?.RemoveStatusEffect(_statusEffect.StatusEffect);
    /// <summary>
    /// Goes through Member rather than Effects, because clearing needs no chosen effect.
    /// </summary>
    public void ClearAllStatusEffects() => Member?.Object.Get<EntityStatusEffects>()?.RemoveAllStatusEffects();

    protected override void AddRows()
    {
        // Matches the dropdown below, which starts on its first entry.
        _statusEffect = _statusEffectDatabase.TestStatusEffects.FirstOrDefault();
        AddButton("Kill party", KillParty);
        int dropdown = Menu.AddDropdown(PanelId, 0, ["No members"], null, this, "Party member");
        // These buttons need a member, so they are collected to be switched on and off together.
        List<int> buttons = [AddButton("Kill member", KillMember), AddButton("Resurrect member", ResurrectMember)];
        AddDropdown("Status effect", _statusEffectDatabase.TestStatusEffects, row => Path.GetFileName(row.StatusEffect.AssetName),
            row => _statusEffect = row);
        AddSlider("Duration", 0, _statusEffectDuration, 120, seconds => _statusEffectDuration = seconds);
        buttons.Add(AddButton("Add status effect", AddStatusEffect));
        buttons.Add(AddButton("Remove status effect", RemoveStatusEffect));
        buttons.Add(AddButton("Clear all status effects", ClearAllStatusEffects));

        // Turns a missing party into an empty member list, so leaving a party clears the names and
        // disables the buttons.
        var nobody = _partyService.LocalPlayerParty.Where(party => party == null).Select(_ => Array.Empty<Character>());
        Follow(nobody.Merge(_partyService.ObservePlayerPartyMembers), members =>
        {
            _partyMembers = members;
            string[] names = members.Length == 0 ? ["No members"] : [.. members.Select(member => member.Config.Name)];
            Menu.ConfigureDropdown(dropdown, _partyMemberIndex, names, (_, index) => _partyMemberIndex = index);
            foreach (int button in buttons) Menu.ConfigureButton(button, members.Length > 0);
        });
    }

    /// <summary>
    /// Skips a missing or dead member; otherwise takes away exactly the current health, so 80
    /// health gives a change of -80.
    /// </summary>
    private static void Kill(BaseStats? member)
    {
        if (member is { IsDead: false })
            member.ModifyHealth(new HealthChangedSource(member, -member.Health) { IgnoreEvasion = true, IgnoreDefence = true });
    }
}
