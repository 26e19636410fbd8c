using Engine.Loop;
using Engine.Streams;
using R3;
using Talvik.Config;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Settings;
using Talvik.Squad;

namespace Talvik.Dialogue;

/// <summary>Leads through one dialogue at a time, line by line. The party stands still while somebody speaks.</summary>
public sealed class DialogueService : IDisposable
{
    private const string ID = "DialogueService";

    private readonly IPartyService _partyService;
    private readonly SquadService _squadService;
    private readonly CurrentValue<DialogueNode?> _currentNode = new(null);
    private readonly CurrentValue<DialogueGraph?> _currentDialogue = new(null);
    private readonly CompositeDisposable _disposables = [];
    private Action? _dialogueFinishedCallback, _animationFinishedCallback;
    private bool _firstDialogue, _autoSkipDialogue;

    public DialogueService(IPartyService partyService, SquadService squadService, IConfigService configService,
        SettingsService settingsService)
    {
        (_partyService, _squadService) = (partyService, squadService);
        _disposables.Add(_currentDialogue.Subscribe(dialogue =>
        {
            if (dialogue != null) ProcessNode(dialogue.Nodes.Find(static node => node.IsStartingNode), firstDialogue: true);
        }));
        _disposables.Add(_currentNode.Subscribe(node => _partyService.TogglePositionLock(ID, node != null)));
        _disposables.Add(configService.ObserveConfig<AutoCombatConfig>().CombineLatest(settingsService.ObserveAutoPlayActive(),
            static (config, autoPlay) => config.AutoSkipDialogue && autoPlay).Subscribe(skips => _autoSkipDialogue = skips));
    }

    /// <summary>Replaces the running dialogue, or ends it with null. The earlier dialogue's callbacks are dropped uncalled.</summary>
    /// <param name="dialogueFinished">Called when the last line has been read.</param>
    /// <param name="animationFinished">Called for each line that is fully written.</param>
    public void SetDialogue(DialogueGraph? dialogue, Action? dialogueFinished = null, Action? animationFinished = null)
    {
        _currentNode.Value = null;
        (_dialogueFinishedCallback, _animationFinishedCallback) = (dialogueFinished, animationFinished);
        _currentDialogue.Value = dialogue;
    }

    public bool IsTalking => _currentDialogue.Value != null;

    /// <summary>None while no dialogue runs.</summary>
    public Observable<DialogueGraph?> ObserveDialogue => _currentDialogue;

    /// <summary>Whether a dialogue runs. Equal values can follow each other.</summary>
    public Observable<bool> ObserveDialogueActive() => _currentDialogue.Select(static dialogue => dialogue != null);

    /// <summary>None while nobody speaks.</summary>
    public Observable<DialogueScreenModel?> ObserveDialogueScreenModel() =>
        _currentNode.Select(node => node == null ? null : CreateModel(node));

    public void Dispose() => _disposables.Dispose();

    /// <summary>Goes on to the next line, or to the end. Forks are passed through; a ring of forks alone ends the dialogue.</summary>
    private void ProcessNode(DialogueNode? node, bool firstDialogue)
    {
        var passed = new HashSet<DialogueNode>();
        while (node is { NodeType: DialogueNodeType.HasSpeaker }) node = passed.Add(node) ? GetNextNode(node) : null;
        if (node != null)
        {
            _firstDialogue = firstDialogue;
            _currentNode.Value = node;
            return;
        }
        var finished = _dialogueFinishedCallback;
        _currentDialogue.Value = null;
        if (!IsTalking) _currentNode.Value = null; // whoever has waited for silence begins to speak inside that call
        finished?.Invoke();
    }

    private DialogueNode? GetNextNode(DialogueNode node)
    {
        bool first = node.NodeType != DialogueNodeType.HasSpeaker
            || _squadService.CurrentSquadCharacters.Exists(member => member == node.Speaker);
        return node.Evaluate(first) is { } next ? _currentDialogue.Value?.GetNode(next) : null;
    }

    private DialogueScreenModel CreateModel(DialogueNode node)
    {
        var speaker = node.AnyPartySpeaker ? ChoosePartySpeaker() : node.Speaker;
        var model = new DialogueScreenModel(node, speaker, _firstDialogue, _autoSkipDialogue)
        {
            IsSmall = _currentDialogue.Value?.IsSmall == true,
            LetsGoOn = _currentDialogue.Value?.LetsGoOn == true,
            OnAnimationFinished = () => _animationFinishedCallback?.Invoke(),
            OnContinuePressed = () => ProcessNode(GetNextNode(node), firstDialogue: false),
        };
        if (_currentDialogue.Value is not { IsMeeting: true } meeting) return model;
        model.PartyDialogue = speaker == meeting.Nodes.Find(static first => first.IsStartingNode)?.Speaker;
        if (model.PartyDialogue) model.SpeakerSprite = null;
        return model;
    }

    /// <summary>Rather somebody who has no line of their own: nobody answers themselves.</summary>
    private EntityConfig? ChoosePartySpeaker()
    {
        var alive = _partyService.LocalPlayerPartyValue?.Members.Where(static member => !member.Stats.IsDead)
            .Select(static member => member.Config).ToArray() ?? [];
        var others = Array.FindAll(alive, hero => _currentDialogue.Value?.Nodes.Exists(node => node.Speaker == hero) != true);
        if (others.Length > 0) alive = others;
        return alive.Length > 0 ? alive[GameRandom.Below(alive.Length)] : null;
    }
}
