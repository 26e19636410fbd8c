using Talvik.Roster;

namespace Talvik.Worlds;

/// <summary>The line-up of a realm's foes.</summary>
public sealed class EnemyPreviewScreenModel
{
    public required string Title;
    public required List<EnemyPanelModel> Enemies;

    /// <summary>The foe who was asked about, their clique, and what there is to say.</summary>
    public required string NoteName;
    public required List<ElementIconModel> Elements;
    public required string Note;
    public Action? OnDismissClicked;
}
