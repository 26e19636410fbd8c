/*
 * Lists the foes of a realm in a pool of portraits, beside a note on one of them.
 * LevelEntryService streams the model, and each one that arrives refreshes the title, the
 * elements, the portraits and the note together. The view keeps no selection of its own, so
 * another foe's note appears only with a model that carries it.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using R3;
using Talvik.Screens.Widgets;
using Talvik.UI;
using Talvik.Worlds;

namespace Talvik.Screens.Realms;

/// <summary>The line-up of all foes of a realm.</summary>
public sealed class EnemyPreviewScreenViewModel : AbstractViewModel<EnemyPreviewScreenModel>
{
    [Authored(Required = true)] private Label _title = null!;
    [Authored(Required = true)] private EnemyPanelPoolViewModel _enemies = null!;

    /// <summary>What is known of the foe who was clicked last.</summary>
    [Authored(Required = true)] private Label _noteName = null!, _note = null!;

    /// <summary>Their clique.</summary>
    [Authored(Required = true)] private ElementIconPoolViewModel _elements = null!;
    [Authored(Required = true)] private Button _dismissButton = null!;
    [Authored] private Button? _backgroundButton;

    [Inject] private readonly LevelEntryService _levelEntryService = null!;

    protected override void OnStarted()
    {
        OnClick(_dismissButton, model => model.OnDismissClicked);
        OnClick(_backgroundButton, model => model.OnDismissClicked);
        // A stream value without a model closes the screen, by way of ShowOrHide in
        // OnModelChanged.
        Keep(_levelEntryService.ObserveEnemyPreviewModel().Subscribe(model => Model = model));
    }

    protected override void OnModelChanged()
    {
        if (!ShowOrHide()) return;
        _title.Text = Model.Title;
        _elements.Model = Model.Elements;
        _enemies.Model = Model.Enemies;
        _noteName.Text = Model.NoteName;
        _note.Text = Model.Note;
    }
}
