using Engine.Content;
using Talvik.Abilities;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Screens.CombatHud;

// What foes do to single heroes is answered with the card of that very hero. It says how, and so does a sign over the hero. Whoever waits
// to be dug out wears a shovel, so small that it stays over the right head.
public sealed partial class CombatCharacterPanelLayout
{
    /// <summary>The more important first.</summary>
    [Authored] private StatusCall[] _calls = [];

    /// <summary>As many heroes wear a sign.</summary>
    [Authored] private StopSign[] _heroSigns = [];

    private void ShowCalls()
    {
        int signs = 0;
        bool isAnyRescued = false;
        foreach (var panel in _spawnedViewModels)
            isAnyRescued |= FindCall(panel.Ability?.AbilitySource.Stats)?.Call.Look == CardLook.Rescued;
        for (int i = 0; i < _spawnedViewModels.Count; i++)
        {
            var panel = _spawnedViewModels[i];
            var hero = panel.Ability?.AbilitySource.Stats;
            // One at a time; the others are helped after that.
            if (FindCall(hero) is not var (call, status) || (isAnyRescued && call.Look == CardLook.Rescue))
            {
                panel.Say(CardTopic.Call, word: null);
                continue;
            }
            bool isStuck = call.Look == CardLook.Rescue;
            panel.Say(CardTopic.Call, new(call.Word, call.Look, TimeLeft: call.Look != CardLook.Rescued ? status.PartLeft : null));
            if (signs >= _heroSigns.Length) continue;
            var sign = _heroSigns[signs++];
            sign.Show(hero, call.Look == CardLook.Alarm ? status.PartLeft : 0, isStuck ? "" : call.Word,
                GroundOf(call.Look), isMarked: isStuck);
            sign.ShowRest(FindLoadOn(hero!)?.HealthShare);
        }
        while (signs < _heroSigns.Length) _heroSigns[signs++].Show(who: null);
    }

    private (StatusCall Call, StatusEffectInstance Status)? FindCall(BaseStats? hero)
    {
        if (hero?.StatusEffects?.ActiveEffectInstancesValue is not { } running) return null;
        foreach (var call in _calls)
            for (int i = 0; i < running.Count; i++) // without an enumerator: it is asked all the time
                if (running[i].StatusEffect == call.Status) return (call, running[i]);
        return null;
    }

    /// <summary>What lies on a hero until the others have beaten it away, such as snow.</summary>
    private static BaseStats? FindLoadOn(BaseStats hero)
    {
        foreach (var status in hero.StatusEffects!.ActiveEffectInstancesValue)
            if (status is { StatusEffect.EffectingStat: Stat.Stun, Source: BaseStats load }) return load;
        return null;
    }

    /// <summary>Signs have their grounds by answers. Those over heroes wear the colour of the card.</summary>
    private static BlowAnswer GroundOf(CardLook look) => look switch
    {
        CardLook.Rescued => BlowAnswer.Heal,
        CardLook.Rescue => BlowAnswer.Strike,
        _ => BlowAnswer.Stop,
    };

    /// <summary>What a card says while its hero has a status.</summary>
    public sealed class StatusCall
    {
        [Authored(Required = true)] private StatusEffect _status = null!;
        [Authored(Required = true)] private string _word = "";
        [Authored] private CardLook _look;

        public StatusEffect Status => _status;
        public string Word => _word;
        public CardLook Look => _look;
    }
}
