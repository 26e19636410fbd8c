using Engine.Streams;
using Engine.Ui;
using R3;
using Talvik.Abilities;
using Talvik.Generation;
using Talvik.Roster;
using Talvik.Run;
using Talvik.Squad;
using Talvik.Tooltips;
using Talvik.UI;

namespace Talvik.Summons;

/// <summary>Lets the player look at summons and choose one to take along. The choice counts when they leave the screen.</summary>
public sealed class SummonSelectionService(SummonService summonService, SquadService squadService, TooltipService tooltipService,
    DungeonService dungeonService, CharacterDifficultyTierConfig characterDifficultyTierConfig)
{
    private readonly CurrentValue<SummonAbility?> _pendingSummon = new(null), _infoScreenSummon = new(null);
    private readonly CurrentValue<bool> _summonSelectionVisible = new(false);
    private readonly CurrentValue<SummonInfoScreenMode> _infoScreenMode = new(default);
    private readonly CurrentValue<SummonSwapModel?> _swap = new(null);
    private readonly Event<Unit> _equipSummonError = new();
    private Action? _selectionFinishedCallback;

    /// <param name="callback">Called when the player has left the screen.</param>
    public void ShowSummonSelectionScreen(Action? callback)
    {
        _pendingSummon.Value = summonService.PlayerSummon;
        _selectionFinishedCallback = callback;
        _summonSelectionVisible.Value = true;
    }

    public void ShowSummonInfoScreen(SummonAbility summon, bool canEquip, bool canViewLocked)
    {
        _infoScreenMode.Value = new SummonInfoScreenMode(canEquip, canViewLocked);
        LookAt(summon);
    }

    /// <summary>Chooses the summon, or takes it off again. Another one can be chosen only while none is.</summary>
    public void SetPendingSummon(SummonAbility ability)
    {
        if (_pendingSummon.Value is { } equipped && equipped != ability)
        {
            _swap.Value = OfferSwap(equipped, ability);
            _equipSummonError.Publish(Unit.Default);
            return;
        }
        _swap.Value = null;
        _pendingSummon.Value = _pendingSummon.Value == null ? ability : null;
    }

    /// <summary>Steps the info screen forwards (1) or backwards (-1) through the summons, round and round.</summary>
    public void SelectNextSummon(int dir, bool allowLocked)
    {
        var all = summonService.GetAllSummonAbilities();
        int shown = all.IndexOf(_infoScreenSummon.Value!);
        if (shown < 0) return;
        var next = Enumerable.Range(1, all.Count - 1).Select(steps => all[((shown + dir * steps) % all.Count + all.Count) % all.Count])
            .FirstOrDefault(summon => allowLocked || IsUnlocked(summon));
        if (next == null) return;
        _swap.Value = null;
        LookAt(next);
    }

    /// <summary>The player chose a summon while another one was chosen.</summary>
    public Observable<Unit> ObserveEquipSummonError() => _equipSummonError;

    /// <summary>The way out of the last refusal; none once the choice has changed.</summary>
    public Observable<SummonSwapModel?> ObserveSummonSwap() => _swap;

    /// <summary>Counts the summons that are new.</summary>
    public Observable<CtaModel> ObserveEditSummonCta() => summonService.ObserveAllSummonStates
        .Select(static states => new CtaModel(states.Values.Count(static state => state.IsNew)));

    /// <summary>None while the screen is closed.</summary>
    public Observable<SummonSelectionScreenModel?> ObserveSummonSelectionModel() => _summonSelectionVisible.CombineLatest(_pendingSummon,
        summonService.ObserveAllSummonStates, squadService.ObserveCurrentSquadPowerLevel(), dungeonService.ObserveCurrentDungeon(),
        (visible, pending, _, power, realm) => visible ? CreateSelection(pending, power, realm) : null);

    /// <summary>None while the screen is closed.</summary>
    public Observable<SummonInfoScreenModel?> ObserveSummonInfoModel() => _infoScreenSummon.CombineLatest(_infoScreenMode, _pendingSummon,
        summonService.ObserveAllSummonStates, (summon, mode, pending, _) => summon == null ? null : CreateInfo(summon, mode, pending));

    private SummonSelectionScreenModel CreateSelection(SummonAbility? pending, int power, DungeonInstanceDefinition? realm) => new()
    {
        SquadRating = new SquadRatingModel(squadService.CurrentSquadCharacters, power, realm, characterDifficultyTierConfig)
        {
            RoleWarning = null, // heroes are swapped elsewhere
            OnElementsClicked = squadService.ShowElementInfoPopup,
        },
        EquippedSummonIcon = pending?.SummonModule?.SummonIcon,
        EquippedSummonElement = new ElementIconModel(pending?.SummonModule?.DamageType),
        EquippedSummonLevel = pending?.SummonModule?.SummonLevel ?? 0,
        SummmonButtons = [.. summonService.GetAllSummonAbilities()
            .OrderByDescending(IsUnlocked).ThenBy(static summon => summon.Name, StringComparer.InvariantCulture)
            .Select(summon => new SummonSelectionButtonModel(summon, summonService.GetSummonState(summon))
            {
                Equipped = summon == pending,
                OnClicked = () => SetPendingSummon(summon),
                OnViewClicked = () => ShowSummonInfoScreen(summon, canEquip: true, canViewLocked: true),
            })],
        OnBackClicked = Leave,
    };

    private SummonInfoScreenModel CreateInfo(SummonAbility summon, SummonInfoScreenMode mode, SummonAbility? pending) => new()
    {
        CommonInfoModel = new CommonSummonInfoModel(summon) { OnElementClicked = tooltipService.Explain(summon.SummonModule?.DamageType) },
        CanEquip = mode.CanEquip,
        CanNavigate = summonService.GetAllSummonAbilities().Count(other => mode.CanViewLocked || IsUnlocked(other)) > 1,
        Equipped = summon == pending,
        Locked = !IsUnlocked(summon),
        DismissClicked = () => _infoScreenSummon.Value = null,
        EquipClicked = target => Equip(summon, target),
        Swap = pending != null && pending != summon && IsUnlocked(summon) ? OfferSwap(pending, summon) : null,
        NextClicked = () => SelectNextSummon(1, mode.CanViewLocked),
        PrevClicked = () => SelectNextSummon(-1, mode.CanViewLocked),
    };

    /// <summary>Whoever was looked at is no news any more.</summary>
    private void LookAt(SummonAbility summon)
    {
        _infoScreenSummon.Value = summon;
        summonService.MarkAsSeen(summon);
    }

    private void Equip(SummonAbility summon, UiRect button)
    {
        if (IsUnlocked(summon)) SetPendingSummon(summon);
        else tooltipService.ShowTooltip(button, new TooltipParams
        {
            Title = $"How to unlock {summon.SummonModule?.SummonName}",
            Contents = "Explore realms to find this summon",
            TapToClose = true,
        });
    }

    private SummonSwapModel OfferSwap(SummonAbility equipped, SummonAbility wanted) => new()
    {
        Equipped = equipped.Name,
        SwapClicked = () =>
        {
            SetPendingSummon(equipped);
            SetPendingSummon(wanted);
        },
    };

    private void Leave()
    {
        summonService.SetPlayerSummon(_pendingSummon.Value);
        summonService.MarkSummonsAsSeen(updateSave: true);
        _summonSelectionVisible.Value = false;
        _selectionFinishedCallback?.Invoke();
    }

    private bool IsUnlocked(SummonAbility summon) => summonService.GetSummonState(summon).Unlocked;

    /// <summary>What the info screen allows.</summary>
    public readonly record struct SummonInfoScreenMode(bool CanEquip, bool CanViewLocked);
}
