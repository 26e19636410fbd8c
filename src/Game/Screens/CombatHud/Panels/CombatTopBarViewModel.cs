/*
 * Joins the squad's strength and the current encounter's threat level into a fresh
 * CombatTopBarModel whenever either changes, and assigns it to Model. OnModelChanged then turns
 * that model into the two numbers, the difficulty word and its colour. The button takes its action
 * from the same model, so both display and press depend on it alone.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using R3;
using Talvik.Common.Text;
using Talvik.Encounters;
using Talvik.Parties;
using Talvik.Roster;
using Talvik.Squad;
using Talvik.UI;

namespace Talvik.Screens.CombatHud;

/// <summary>Tells how hard this room is for the squad.</summary>
public sealed class CombatTopBarViewModel : AbstractViewModel<CombatTopBarModel>
{
    /// <summary>The difficulty in a word.</summary>
    [Authored(Required = true)] private Label _powerRatingText = null!;
    [Authored(Required = true)] private Label _playerPowerLevelText = null!;
    [Authored(Required = true)] private Label _enemyPowerLevelText = null!;

    /// <summary>Labels that take the colour of the difficulty.</summary>
    [Authored] private Label[] _tintedText = [];

    /// <summary>Opens the chart of the cliques.</summary>
    [Authored(Required = true)] private Button _typeButton = null!;

    [Inject] private readonly CharacterDifficultyTierConfig _characterDifficultyTierConfig = null!;
    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject] private readonly SquadService _squadService = null!;
    [Inject] private readonly IPartyService _partyService = null!;

    protected override void OnStarted()
    {
        OnClick(_typeButton, static model => model.OnTypePressed);
        // CombineLatest yields nothing until both streams have given a value; after that, a value
        // from either builds a whole new model. Without a room the threat counts as 0, so a
        // strength of 50 is then rated against 0.
        Keep(_partyService.ObservePlayerStrength().CombineLatest(_encounterService.CurrentEncounter, (strength, room) => new CombatTopBarModel
        {
            SquadStrength = strength,
            DungeonPowerLevel = room?.ThreatLevel ?? 0,
            OnTypePressed = _squadService.ShowElementInfoPopup,
        }).Subscribe(model => Model = model));
    }

    protected override void OnModelChanged()
    {
        if (Model == null) return;
        // The tier depends on both numbers together, so word and colour may change though only one
        // of them did.
        var tier = _characterDifficultyTierConfig.GetDifficultyTier(Model.SquadStrength, Model.DungeonPowerLevel);
        _powerRatingText.Text = tier.TierName ?? "";
        foreach (var text in _tintedText) text.Colour = tier.TierColour;
        _playerPowerLevelText.Text = NumberTexts.Of(Model.SquadStrength);
        _enemyPowerLevelText.Text = NumberTexts.Of(Model.DungeonPowerLevel);
    }
}
