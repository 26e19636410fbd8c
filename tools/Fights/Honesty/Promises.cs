/*
 * Judges a fight while it is played, from two sides: subscriptions made in the constructor react
 * to casts, stopped or landed great blows and lost health, while Look runs once a frame and
 * compares signs, cards and bars with what it kept from earlier frames. Both sides share fields
 * such as `_miss`, `_shown`, `_open` and `_stopped`, which handlers set and looks read, or the
 * other way round. Whatever breaks a promise goes through Note into Untruths, which Honest counts
 * after the fight. An instance belongs to one fight, and has to exist before that fight is played.
 */
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Abilities;
using Talvik.Controllers;
using Talvik.Fight;
using Talvik.Screens.CombatHud;

namespace Fights.Honesty;

/// <summary>
/// Watches the screen of a fight, and notes whatever is not true there. The other files of this class hold the single promises.
/// </summary>
internal sealed partial class Promises : IDisposable
{
    /// <summary>
    /// Seconds that players are owed to answer a sign, to see a great loss coming, and at most without anything to do: whoever has answered well is
    /// left alone for six.
    /// </summary>
    private const float ToAct = 2, ToSeeIt = 1.5f, Empty = 7.5f;

    /// <summary>The shares of full health that are a great loss, and more than players take for chance.</summary>
    private const float Great = 0.15f, More = 0.1f;

    /// <summary>
    /// Honest goes through these entries to report and judge, so a promise without one would be
    /// counted nowhere, and looking up its text for a single fight would throw.
    /// </summary>
    public static readonly IReadOnlyDictionary<Promise, string> Broken = new Dictionary<Promise, string>
    {
        [Promise.TimeToAct] = $"A sign appears with less than {ToAct} s to act on it",
        [Promise.SomeCardActs] = "A sign that nothing has announced asks for what no card can do in time",
        [Promise.EachWordOnce] = "Two foes ask for the same, and one press does not answer both",
        [Promise.OpenMeansOpen] = "\"Hit hard!\" stands over a foe whom nothing hurts, or who locks before its clock has run out",
        [Promise.HitIsPaidFor] = "\"Hit hard!\" appears, and of the cards that are ready for it none can be paid",
        [Promise.AnsweredMeansCalm] = "A foe goes on asking while the card that answers it is on its way",
        [Promise.PressCounts] = "A great blow lands while somebody whose card was pressed for it has yet to cast",
        [Promise.SoonComes] = "Cards say \"Soon\", and a moment later something else is asked for",
        [Promise.GreatLossIsAnnounced] = $"A hero loses {100 * Great:f0} % at one moment, without a sign {ToSeeIt} s before",
        [Promise.BarsTellTheLoss] = $"A great blow takes {100 * More:f0} % of health more than the hero's bar has shown",
        [Promise.PraiseIsEarned] = "Praise names what no press has done",
        [Promise.MissIsFelt] = "A great blow gets through, and the word of the moment is another",
        [Promise.NobodyJustGivesUp] = "A foe with much health left falls by itself",
        [Promise.SomethingToDo] = $"Nothing is asked or offered for more than {Empty} s",
    };

    private readonly Fight _fight;
    private readonly CombatService _combat;
    private readonly BlowAnswerService _answers;
    private readonly PlayerController _keys;
    private readonly IDisposable _watch;

    /// <summary>All that stands over the fighters.</summary>
    private readonly SceneObject _signs;
    private readonly List<StopSign> _calls;
    private readonly List<CombatCharacterPanelViewModel> _cards;

    /// <summary>What players have pressed.</summary>
    private readonly HashSet<Ability> _pressed = [];

    /// <summary>
    /// The scene must already hold a PlayerController and a ReadingOrder, since the first of each
    /// is taken without asking; Honest therefore prepares the fight before it comes here.
    /// </summary>
    public Promises(FightGame game, Fight fight)
    {
        (_fight, _combat, _answers) = (fight, game.Service<CombatService>(), game.Service<BlowAnswerService>());
        // Kept from the start, so that NobodyJustGivesUp still knows them if the flag changes
        // during the fight.
        _things = [.. fight.Foes.Where(static foe => foe.IsThing)];
        _keys = game.Loop.Scenes.FindAll<PlayerController>()[0];
        _signs = game.Loop.Scenes.FindAll<ReadingOrder>()[0].Object;
        // Signs below a MistakeBanner are left out, or they would count as calls of foes and as
        // something to do.
        _calls = game.Loop.Scenes.FindAll<StopSign>().FindAll(static sign => sign.Object.GetAbove<MistakeBanner>() == null);
        _cards = game.Loop.Scenes.FindAll<CombatCharacterPanelViewModel>();
        // Five subscriptions in one, so that a single Dispose ends them all.
        _watch = Disposable.Combine(
            fight.Heroes.Select(static hero => hero.AbilitySet.AbilityCastSuccess).Append(fight.Party.PartyAbilitySet.AbilityCastSuccess).Merge()
                .Where(static card => card.Type.IsCard()).Subscribe(card =>
                {
                    // A set of cards, not of presses: checks compare the BegunAt of a card with
                    // the start of a blow or an opening.
                    _pressed.Add(card);
                    // Goes by the goal noted at the last look. A card without a character is
                    // passed over there.
                    Send(card.AbilitySource.Character);
                }),
            GreatBlows.ObserveStopped(_combat).Merge(GreatBlows.ObserveCutShort(_combat)).Subscribe(blow => _stopped = blow),
            GreatBlows.ObserveLanded(_combat).Merge(GreatBlows.ObserveProvoked(_combat)).Subscribe(blow =>
            {
                // Takes the place of the miss before, so losses are added up for the latest blow
                // only.
                _miss = new Miss(blow, _shown);
                PressCounts(blow);
            }),
            _combat.OnHealthChanged.Where(static change => change.Delta < 0).Subscribe(change =>
            {
                if (fight.IsHero(change.Target)) Hurt(change);
                else
                {
                    NobodyJustGivesUp(change);
                    // Tells OpenMeansOpen that a card has used this opening, which may then end
                    // early.
                    if (change.Source.HitsOpening && _open?.Foe == change.Target) _open = _open.Value with { IsUsed = true };
                }
            }),
            Observable.EveryUpdate().Subscribe(_ => Look()));
    }

    public List<Untruth> Untruths { get; } = [];

    public void Dispose() => _watch.Dispose();

    private void Look()
    {
        if (_fight.IsOver) return;
        LookAtSigns();
        AnsweredMeansCalm();
        FollowPresses();
        SoonComes();
        // Left as it was once nothing is wound up, so a landed blow is measured by the last
        // forecast: with 30 % shown, a loss of 45 % is noted, one of 35 % is not. It has to be a
        // new dictionary each time, because a Miss keeps the one it was given.
        if (GreatBlows.IsAnyWoundUp(_combat)) _shown = _fight.Heroes.ToDictionary(static hero => hero.Stats, hero => FindShown(hero.Stats));
        PraiseIsEarned();
        MissIsFelt();
        SomethingToDo();
    }

    /// <summary>
    /// Each call counts towards the rate, so checks must not repeat themselves for one event: 3
    /// notes in 200 fights make 1.5 in 100, just what Honest still allows for most promises.
    /// </summary>
    private void Note(Promise promise, string what) => Untruths.Add(new Untruth(promise, _fight.Seconds, what));

    /// <summary>What this sign says now; nothing if it is not seen.</summary>
    private string? Read(string sign) => _signs.Find(sign) is { ActiveInScene: true } seen ? seen.GetBelow<Label>()?.Text : null;

    private static string NameOf(Ability blow) => $"{blow.AbilitySource.Stats?.Name}: {blow.Name}";
}
