using Engine.Content;
using Engine.Figures;
using Engine.Injection;
using Engine.Objects;
using Engine.Rendering;
using Engine.Streams;
using Engine.Ui;
using R3;
using Talvik.UI;

namespace Talvik.Hub;

/// <summary>A building of the courtyard. Its object lies where the label points, and carries the collider that takes clicks.</summary>
public abstract class HubInteraction : Behaviour
{
    /// <summary>The name on the building's label.</summary>
    [Authored] private string _name = "";

    /// <summary>The icon on the building's label.</summary>
    [Authored] private Sprite? _icon;
    [Authored] private HubBuilding _building;

    /// <summary>The building's model, which is given one of the two materials.</summary>
    [Authored] private Model? _mesh;
    [Authored] private Material? _lockedMaterial;
    [Authored] private Material? _unlockedMaterial;

    [Inject] private readonly HubService _hubService = null!;

    private readonly Event<Unit> _refused = new();

    /// <summary>It was clicked while it is locked.</summary>
    public Observable<Unit> Refused => _refused;

    public string Name => _name;
    public Sprite? Icon => _icon;
    public HubBuilding Building => _building;
    public Model? Mesh => _mesh;

    public virtual HubInteractionState InteractionState => HubInteractionState.Locked;
    public virtual string UnlockText => "Progress to unlock";

    protected HubService HubService => _hubService;

    public virtual Observable<HubInteractionState> ObserveInteractionState() => Observable.Return(HubInteractionState.Locked);

    public virtual Observable<CtaModel> ObserveCta() => Observable.Return(new CtaModel());

    /// <summary>Does what a click on the building does in its present state.</summary>
    public void StartInteraction()
    {
        if (InteractionState == HubInteractionState.Unlocked) Interact();
        else if (InteractionState == HubInteractionState.ReadyToUnlock) Unlock();
        else _refused.Publish(Unit.Default);
    }

    public abstract void Interact();

    public abstract void Unlock();

    /// <param name="level">Counted from 0.</param>
    protected static string UnlocksAt(int level) => $"Unlocks at player level {level + 1}";

    protected void ShowMaterial(HubInteractionState state)
    {
        if (_mesh != null && _lockedMaterial != null && _unlockedMaterial != null)
            _mesh.Material = state == HubInteractionState.Unlocked ? _unlockedMaterial : _lockedMaterial;
    }

    protected override void OnStarted() => _hubService.RegisterHubInteraction(this);

    protected override void OnDestroyed() => _hubService.UnregisterHubInteraction(this);
}
