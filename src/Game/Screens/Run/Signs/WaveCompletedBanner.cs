using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Talvik.Encounters;

namespace Talvik.Screens.Run;

/// <summary>The title for a fight that is won, with other words after a boss.</summary>
public sealed class WaveCompletedBanner : Behaviour
{
    [Authored] private string _regularWaveCompleteTitle = "", _bossWaveCompleteTitle = "";
    [Authored(Required = true)] private Label _titleText = null!;

    public void Setup(EncounterConfig room) => _titleText.Text = room.HasBoss() ? _bossWaveCompleteTitle : _regularWaveCompleteTitle;
}
