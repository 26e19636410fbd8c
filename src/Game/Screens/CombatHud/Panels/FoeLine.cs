using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using Talvik.Abilities;
using Talvik.Barks;
using Talvik.Common.Objects;
using Talvik.Common.Text;
using Talvik.Common.UI;
using Talvik.Fight;
using Talvik.Screens.Story;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// How to fight a foe, or what it is about to do, in its own words and over its head: players look there, and not into the corner where others chat. It makes
/// way for all signs, and is gone as soon as a clock runs.
/// </summary>
public sealed class FoeLine : HeadBanner
{
    private readonly FreePlace _free = new();

    [Authored(Required = true)] private BarkPanel _words = null!;

    /// <summary>What is seen of it.</summary>
    [Authored(Required = true)] private UiRect _slip = null!;

    [Authored] private ReadingOrder? _order;

    [Inject] private readonly CombatService _combatService = null!;

    private BaseStats? _speaker;

    public string Line => _words.Line;

    /// <returns>False if the speaker is not in the picture.</returns>
    public bool TrySay(BarkDefinition bark, SpeakerDefinition speaker)
    {
        _speaker = GreatBlows.FindNextMaker(_combatService.AliveEnemies.Where(foe => foe.Id == speaker.Id));
        if (_speaker == null || !TryPlace(_speaker)) return false;
        _words.Dress(bark, speaker);
        _free.Begin();
        Show(stayTime: ReadingTime.Of(Line));
        return true;
    }

    protected override void OnPlacing()
    {
        if (!_speaker.Exists() || _speaker.IsDead || GreatBlows.IsAnyWoundUp(_combatService) || !TryPlace(_speaker)) Hide();
        else if (_order != null) ((UiRect)Transform).ScreenPosition += _free.Find(UIUtils.GetScreenRect(_slip), _order.FindSigns());
    }

    private bool TryPlace(BaseStats speaker) => TryPlace(speaker, ((UiRect)Transform).Width / 2);
}
