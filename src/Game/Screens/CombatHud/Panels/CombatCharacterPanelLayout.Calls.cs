using Engine.Content;
using Talvik.Abilities;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Screens.CombatHud;

// What great bosses do to single heroes is answered with the card of that very hero. It says how, and so does a sign over the hero.
public sealed partial class CombatCharacterPanelLayout
{
    /// <summary>The more important first.</summary>
    [Authored] private StatusCall[] _calls = [];

    /// <summary>As many heroes wear a sign.</summary>
    [Authored] private StopSign[] _heroSigns = [];

    private void ShowCalls()
    {
        int signs = 0;
        for (int i = 0; i < _spawnedViewModels.Count; i++)
        {
            var hero = _spawnedViewModels[i].Ability?.AbilitySource.Stats;
            var call = FindCall(hero);
            CardWord? word = call == null ? null : new(call.Word, call.Look, TimeLeft: call.Asks ? call.FindOn(hero)!.PartLeft : null);
            _spawnedViewModels[i].Say(CardTopic.Call, word);
            if (word is not { } said || signs == _heroSigns.Length) continue;
            _heroSigns[signs++].Show(hero, said.TimeLeft ?? 0, said.Text, call!.Asks ? KeyOf(i) : null, answer: GroundOf(said.Look));
        }
        while (signs < _heroSigns.Length) _heroSigns[signs++].Show(foe: null);
    }

    /// <summary>Asked all the time, so it uses no memory.</summary>
    private StatusCall? FindCall(BaseStats? hero)
    {
        foreach (var call in _calls)
            if (call.FindOn(hero) != null) return call;
        return null;
    }

    private static BlowAnswer GroundOf(CardLook look) => look switch
    {
        CardLook.Heal or CardLook.Rescued => BlowAnswer.Heal,
        CardLook.Rescue => BlowAnswer.Strike,
        _ => BlowAnswer.Stop,
    };

    /// <summary>What a card says while its hero has a status.</summary>
    public sealed class StatusCall
    {
        [Authored(Required = true)] private StatusEffect _status = null!;
        [Authored(Required = true)] private string _word = "";
        [Authored] private CardLook _look;

        /// <summary>The player is to press the card while its clock runs. Otherwise it only tells what has happened.</summary>
        [Authored] private bool _asks;

        /// <summary>Seconds for which it is said, if that is shorter than the status lasts.</summary>
        [Authored] private float _longest = float.MaxValue;

        public string Word => _word;
        public CardLook Look => _look;
        public bool Asks => _asks;

        public StatusEffectInstance? FindOn(BaseStats? hero)
        {
            foreach (var running in hero?.StatusEffects?.ActiveEffectInstancesValue ?? [])
                if (running.StatusEffect == _status && running.Age <= _longest) return running;
            return null;
        }
    }
}
