using Engine.Content;
using Engine.Diagnostics;
using Engine.Figures;
using Engine.Figures.Recipes;
using Engine.Figures.Store;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Scenery;
using Engine.Ui;
using R3;
using Talvik.Chests;
using Talvik.Common.Streams;
using Talvik.Common.Tween;
using Talvik.Encounters;
using Talvik.Quests;
using Talvik.Scenes;
using Talvik.Screens.Realms;
using Talvik.UI;

namespace Talvik.Screens.Run;

/// <summary>The class photo at the end of a run: the squad cheers or slumps on a stage, and the quest shows its progress.</summary>
public sealed class DungeonResultAnimationViewModel : AbstractViewModel<DungeonResultAnimationModel>
{
    /// <summary>A hero's recipe is "hero.NAME"; the same hero without a smile is "beaten.NAME".</summary>
    private const string HeroFigures = "hero.", BeatenFigures = "beaten.";

    /// <summary>Stage, camera and album page; shown while the screen is black.</summary>
    [Authored(Required = true)] private SceneObject _root = null!;
    [Authored(Required = true)] private SceneObject _victoryLayout = null!, _failedLayout = null!, _confetti = null!;

    /// <summary>Under the photo of a victory. It has a line of its own for when nobody can be looked for.</summary>
    [Authored(Required = true)] private Label _caption = null!;

    /// <summary>Where the party's members stand, in party order. After each victory everybody moves on by one.</summary>
    [Authored] private List<SceneObject> _characterPositions = [];

    /// <summary>Factor on the segment counts of the heroes, who are seen from close by.</summary>
    [Authored] private float _characterDetail = 1.4f;
    [Authored(Required = true)] private SceneObject _questPanel = null!;
    [Authored] private AbstractTweener? _questAnimation;
    [Authored(Required = true)] private QuestEntryContainerPoolViewModel _questEntryPool = null!;

    /// <summary>Seconds from the end of the fade to the confetti and the quest, and from there to the end.</summary>
    [Authored] private float _confettiDelay = 0.6f, _idleDelay = 2.5f;

    /// <summary>Seconds more for each reward of a fulfilled quest: only here is told that the quest has brought it.</summary>
    [Authored] private float _rewardReadTime = 0.8f;

    /// <summary>Each hero returns to their usual pose up to this many seconds after the confetti.</summary>
    [Authored] private float _idleVariance = 0.7f;

    /// <summary>The only layer that the stage's camera sees.</summary>
    [Authored] private Layer _3DRenderLayer;

    /// <summary>A click there ends the photo for whoever has seen enough.</summary>
    [Authored] private Button? _skipButton;

    [Inject] private readonly ChestService _chestService = null!;
    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject] private readonly UIService _uiService = null!;
    [Inject] private readonly RecipeBook _recipes = null!;
    [Inject(Optional = true)] private readonly FigureStore? _figures = null;

    private readonly List<SceneObject> _currentCharacters = [];
    private CancellationTokenSource? _sequence;
    private bool _isSkipped;

    protected override void OnStarted()
    {
        Keep(_chestService.ObserveDungeonResultAnimationModel().Subscribe(model => Model = model));
        if (_skipButton != null) Keep(_skipButton.Clicked.Subscribe(_ => _isSkipped = true));
    }

    protected override void OnDestroyed()
    {
        ThreadingUtils.Stop(ref _sequence);
        _uiService.SetHudVisibility(HudElement.All);
    }

    protected override void OnModelChanged()
    {
        foreach (var character in _currentCharacters) character.Destroy();
        _currentCharacters.Clear();
        ThreadingUtils.Stop(ref _sequence);
        _root.Active = _confetti.Active = false;
        if (!ShowOrHide()) return;
        if (Model.CharacterTemplates.Count > _characterPositions.Count) Log.Error("Not enough victory positions for player party");
        int count = Math.Min(Model.CharacterTemplates.Count, _characterPositions.Count);
        for (int i = 0; i < count; i++)
            _currentCharacters.Add(Stage(Model.CharacterTemplates[i], _characterPositions[(i + Model.Arrangement) % count], Model.Cleared));
        _uiService.SetHudVisibility(HudElement.None); // it would show through the hole in the page
        PlaySequence(Model, ThreadingUtils.Restart(ref _sequence)).Detach();
    }

    private static void Trigger(SceneObject character, string trigger) => character.GetBelow<Animator>()?.States.SetTrigger(trigger);

    private SceneObject Stage(Template template, SceneObject position, bool cleared)
    {
        var character = template.Root.Copy(position);
        foreach (var model in character.GetAllBelow<Engine.Figures.Model>(withInactive: true))
        {
            string beaten = model.Figure.Replace(HeroFigures, BeatenFigures, StringComparison.Ordinal);
            if (!cleared && _recipes.Recipes.ContainsKey(beaten)) model.Figure = beaten;
            model.Object.Layer = _3DRenderLayer.Number;
            model.Detail = _characterDetail;
        }
        return character;
    }

    private async Task PlaySequence(DungeonResultAnimationModel result, CancellationToken token)
    {
        await BuildStage(); // while there is still something to see
        token.ThrowIfCancellationRequested();
        await _uiService.FadeToBlackOrBeReplaced(on: true);
        token.ThrowIfCancellationRequested();
        _encounterService.ToggleActiveEncounterScene(false);
        (_victoryLayout.Active, _failedLayout.Active, _questPanel.Active) = (result.Cleared, !result.Cleared, false);
        _root.Active = true;
        await FigureLoading.UntilBuilt([_root]);
        token.ThrowIfCancellationRequested();
        if (result.Clue.Length > 0) _caption.Text = result.Clue;
        foreach (var character in _currentCharacters) Trigger(character, result.Cleared ? "Victory" : "Fail");
        await _uiService.FadeToBlackOrBeReplaced(on: false);

        _isSkipped = false; // nobody has seen enough of a black screen
        await Linger(_confettiDelay, token);
        _confetti.Active = result.Cleared;
        if (result.Quests.Count > 0) ShowQuest(result.Quests);
        foreach (var character in _currentCharacters) GoIdle(character, token).Detach();
        int paid = result.Quests.Select(static row => row.QuestEntryModel).OfType<QuestEntryModel>()
            .Where(static quest => quest.CurrentValue >= quest.TargetValue).Sum(static quest => quest.Rewards.Count);
        await Linger(_idleDelay + paid * _rewardReadTime, token);
        Model?.OnFinished?.Invoke();
    }

    /// <summary>One that fails has been logged and is skipped.</summary>
    private async Task BuildStage()
    {
        if (_figures == null) return;
        var sun = _root.GetBelow<Place>(withInactive: true)?.Light.TowardsSun ?? default;
        foreach (var building in _root.GetAllBelow<Engine.Figures.Model>(withInactive: true).ConvertAll(model => model.BuildAhead(_figures, sun)))
            await building.ConfigureAwait(ConfigureAwaitOptions.ContinueOnCapturedContext | ConfigureAwaitOptions.SuppressThrowing);
    }

    private async Task GoIdle(SceneObject character, CancellationToken token)
    {
        await Wait.RealSeconds(GameRandom.Between(0f, _idleVariance), token);
        Trigger(character, "Idle");
    }

    private void ShowQuest(List<QuestEntryContainerModel> quests)
    {
        _questPanel.Active = true;
        _questEntryPool.Model = quests;
        _questAnimation?.Play();
    }

    private async Task Linger(float seconds, CancellationToken token)
    {
        double end = GameTime.RealSeconds + seconds;
        await Wait.Until(() => _isSkipped || GameTime.RealSeconds >= end, token);
    }
}
