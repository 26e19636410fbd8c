using Engine.Streams;
using R3;
using Talvik.Common.Streams;
using Talvik.Parties;
using Talvik.Roster;
using Talvik.Saves;

namespace Talvik.Squad;

/// <summary>The heroes whom the player takes along, and the shape in which they walk.</summary>
public sealed class SquadService(CharacterConfigDB characterConfigDB, List<CharacterConfig> initialPlayerParty,
    CharacterService characterService, SaveService saveService) : ISaveHandler
{
    private readonly CurrentValue<List<CharacterConfig>> _currentSquadCharacters = new(initialPlayerParty);
    private readonly CurrentValue<IFormation> _formation = new(TieredFormation.InRows(frontSpacing: 1.7f));
    private readonly CurrentValue<bool> _elementInfoPopupVisible = new(false);
    private readonly CurrentValue<SquadRatingModel?> _explainedRating = new(null);
    private readonly IFormation _defaultFormation = TieredFormation.InRows(), _singleFileFormation = TieredFormation.SingleFile();

    public List<CharacterConfig> CurrentSquadCharacters => _currentSquadCharacters.Value;

    /// <summary>Who was taken along as soon as they were found, until their first fight.</summary>
    public CharacterConfig? Newcomer { get; set; }

    public IFormation Formation => _formation.Value;

    /// <summary>The summed power of the squad, dead members included.</summary>
    public int CurrentSquadPowerLevel =>
        GetSquadPowerLevel(CurrentSquadCharacters.Select(member => (member, characterService.State(member))));

    public static int GetSquadPowerLevel(IEnumerable<(CharacterConfig Character, CharacterState State)> members) =>
        members.Sum(static member => member.Character.GetPowerLevel(member.State));

    public Observable<List<CharacterConfig>> ObserveCurrentSquadCharacters() => _currentSquadCharacters;

    /// <summary>The squad with everybody's progress.</summary>
    public Observable<(CharacterConfig Character, CharacterState State)[]> ObserveMembers() => _currentSquadCharacters
        .Select(squad => squad.Select(member => characterService.ObserveState(member).Select(state => (member, state))).CombineLatestList())
        .Switch();

    public Observable<int> ObserveCurrentSquadPowerLevel() => ObserveMembers().Select(GetSquadPowerLevel);

    /// <summary>Who of the squad can grow now, as the rewards of a run say too. Nobody, if nobody can.</summary>
    public Observable<CharacterConfig?> ObserveWhoCanGrow() => characterService.ObserveNextStep(ObserveCurrentSquadCharacters());

    public Observable<IFormation> ObserveFormation() => _formation;

    public void SetSquadCharacters(List<CharacterConfig> characters, bool updateSave)
    {
        _currentSquadCharacters.Value = characters;
        if (updateSave) saveService.Save();
    }

    /// <summary>The weakest whom a newcomer could stand in for, of the same role if there is one. Nobody while a place is free.</summary>
    public CharacterConfig? FindWhoMakesRoom(CharacterConfig newcomer, int maxPartySize) =>
        CurrentSquadCharacters.Count < maxPartySize ? null
        : CurrentSquadCharacters.OrderBy(member => member.Role != newcomer.Role).ThenBy(characterService.PowerOf).First();

    /// <param name="leaves">Whose place it is; none for a free one.</param>
    public void TakeAlong(CharacterConfig newcomer, CharacterConfig? leaves)
    {
        Newcomer = newcomer;
        SetSquadCharacters(leaves == null ? [.. CurrentSquadCharacters, newcomer]
            : CurrentSquadCharacters.ConvertAll(member => member == leaves ? newcomer : member), updateSave: true);
    }

    public void SetFormation(IFormation formation) => _formation.Value = formation;

    public void SetFormation(PartyNavFormation formation) =>
        SetFormation(formation == PartyNavFormation.SingleFile ? _singleFileFormation : _defaultFormation);

    public void ShowElementInfoPopup() => _elementInfoPopupVisible.Value = true;

    public void ShowPowerLevelInfoPopup(SquadRatingModel rating) => _explainedRating.Value = rating;

    /// <summary>None while the popup is closed.</summary>
    public Observable<ElementInfoPopupModel?> ObserveElementInfoPopupModel() =>
        _elementInfoPopupVisible.Select(visible =>
            visible ? new ElementInfoPopupModel { OnDismissClicked = () => _elementInfoPopupVisible.Value = false } : null);

    /// <summary>None while the popup is closed.</summary>
    public Observable<PowerLevelInfoPopupModel?> ObservePowerLevelInfoModel() =>
        _explainedRating.Select(rating => rating == null ? null
            : new PowerLevelInfoPopupModel { Rating = rating, OnDismissClicked = () => _explainedRating.Value = null });

    public void GetSaveData(SaveData saveData) =>
        saveData.Squad = new SquadSaveData { CurrentSquadMembers = CurrentSquadCharacters.ConvertAll(static member => member.Id) };

    public Observable<Unit> LoadSaveData(SaveData? saveData)
    {
        var saved = saveData?.Squad?.CurrentSquadMembers;
        _currentSquadCharacters.Value = saved == null
            ? initialPlayerParty
            : [.. saved.Select(characterConfigDB.GetConfig).OfType<CharacterConfig>()];
        return Observable.Return(Unit.Default);
    }
}
