using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Screens.CombatHud;

// Whose great blow was stopped stands open for some seconds. Its word and the fists on cards come and go together, but while another foe asks for
// something only a fist is left of the word, so that nobody takes the chance for lost.
public sealed partial class CombatCharacterPanelLayout
{
    /// <summary>
    /// Seconds for which "Stopped!" stands over a foe before its opening does. That has to come while the player's pulse is still up.
    /// </summary>
    private const float Cheer = 0.5f;

    /// <summary>Over a foe that was stopped, and over one that stands wide open: that is what the sign had promised to whoever waited.</summary>
    private const string Uses = "Hit hard!", UsesWide = "Hit double!";

    /// <summary>
    /// The same for a great boss that has next to nothing left. Plain blows do nothing more, and nobody is to think that its bar is stuck.
    /// </summary>
    private const string Ends = "Finish it!";

    [Authored] private StopSign? _openSign, _finishSign;

    /// <summary>Cheer over whoever was just stopped, or struck then. No other word stands beside them.</summary>
    [Authored] private SceneObject[] _cheers = [];

    [Inject] private readonly LastCardService _lastCardService = null!;
    [Inject("offGuard")] private readonly StatusEffectConfig _offGuard = null!;

    private bool _isOpeningShown;

    /// <summary>Whom the fists on cards are for.</summary>
    private BaseStats? _toStrike;

    /// <returns>Whether cards are to tell it.</returns>
    private bool ShowOpening(BaseStats? foe, IReadOnlyList<CardAdvice> advice)
    {
        if (GreatBlows.IsAnyCalled(_combatService)) foe = null; // that comes first
        if (foe == null && !_isOpeningShown) return false;
        _isOpeningShown = foe != null;
        bool isLast = foe is { AwaitsCard: true };
        float seconds = foe != null && !isLast ? GreatBlows.FindOpening(foe)!.DurationLeft : 0, left = seconds / (_offGuard.Duration - Cheer);
        bool isToStrike = foe != null && !isLast && left <= 1 && (foe == _toStrike || seconds >= CardAdviceService.Answerable)
            && (_cardAdviceService.IsStrikeToCome || advice.Any(static card => card is { Says: CardSays.Strikes, IsGift: false }));
        _toStrike = isToStrike ? foe : null;
        bool hasRoom = !GreatBlows.IsAnyWoundUp(_combatService);
        bool isAsked = isLast ? !_lastCardService.IsTooEarly : isToStrike && !(hasRoom && _cheers.Any(static cheer => cheer.Active));
        _finishSign?.Show(isAsked && isLast ? foe : null, isLast ? LastStand.PatienceLeft(foe!) : 0, Ends);
        bool isWorded = isAsked && !isLast && !GreatBlows.IsWornOut(foe!);
        if (hasRoom) _openSign?.Show(isWorded ? foe : null, left, foe != null && GreatBlows.WeaknessOf(foe) > 1 ? UsesWide : Uses);
        else _openSign?.Show(isLast || left > 1 ? null : foe);
        return isAsked;
    }
}
