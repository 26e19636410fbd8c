using System.Globalization;
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Common.Text;
using Talvik.Common.Tween;
using Talvik.Encounters;
using Talvik.Navigation;
using Talvik.Roster;
using Talvik.UI;

namespace Talvik.Screens.Run;

/// <summary>The card of one path: its rooms, how hard it is and what it holds.</summary>
public sealed class NavigationButtonViewModel : AbstractViewModel<NavigationButtonModel>
{
    private const string MainPath = "Main Path", SomeLoot = "Loot", NoLoot = "No loot";

    [Authored(Required = true)] private Label _title = null!, _powerLevelText = null!, _lockedText = null!;
    [Authored(Required = true)] private Image _thumbnail = null!, _lockedThumbnail = null!;

    /// <summary>Both take the colour of the path's difficulty.</summary>
    [Authored(Required = true)] private Image _difficultyBar = null!, _difficultyArrow = null!;

    /// <summary>Stands before the loot, or says that there is none.</summary>
    [Authored(Required = true)] private Label _lootText = null!;

    /// <summary>Slots for the path's loot and rooms. What finds no slot is not shown.</summary>
    [Authored] private Slot[] _loot = [], _rooms = [];

    /// <summary>Stand for what the player can pick there, before all other loot.</summary>
    [Authored] private Sprite? _findIcon, _findBackground;

    /// <summary>Say in words what kind of room waits, and how hard it is.</summary>
    [Authored(Required = true)] private Label _roomText = null!, _difficultyText = null!;
    [Authored(Required = true)] private Dictionary<EncounterType, string> _roomNames = [];

    /// <summary>Said of a healing room in place of its name, to whoever has a supercharge.</summary>
    [Authored] private string _healsText = "";

    /// <summary>Said of a treasure room with foes, where nobody should expect a mere chest.</summary>
    [Authored] private string _guardedText = "";

    /// <summary>Said of a way that begins with healing, before how hard the fights behind it are for a squad as good as new.</summary>
    [Authored] private string _restedText = "";

    /// <summary>Says of a side path what whoever takes it gives up; {0} is a room, or the quest.</summary>
    [Authored(Required = true)] private Label _wayText = null!;
    [Authored] private string _missesNothingText = "", _missesText = "";

    /// <summary>Said of a way that gives nothing up, and is longer for that.</summary>
    [Authored] private string _comesBackText = "";

    /// <summary>Said of a way around the last rest, and of one that has had it by then.</summary>
    [Authored] private string _skipsRestText = "", _restsEarlyText = "";

    /// <summary>Says when there will be healing on this way, unless that is behind the door; {0} is the number of rooms.</summary>
    [Authored(Required = true)] private Label _restText = null!;
    [Authored(Required = true)] private SceneObject _restLayout = null!;
    [Authored] private string _restString = "", _noRestText = "";
    [Authored(Required = true)] private SceneObject _questIcon = null!;

    /// <summary>Why the path is locked; {0} is the realm level that opens it.</summary>
    [Authored] private string _lockedString = "";

    /// <summary>Shown only on a locked path, and only on an open one.</summary>
    [Authored] private SceneObject[] _lockedElements = [], _unlockedElements = [];
    [Authored(Required = true)] private Button _button = null!;

    /// <summary>Played on an open side path that the player has never taken.</summary>
    [Authored] private AbstractTweener? _unlockAnimation;

    [Inject] private readonly EncounterAssetConfig _encounterAssetConfig = null!;
    [Inject] private readonly CharacterDifficultyTierConfig _characterDifficultyTierConfig = null!;

    /// <summary>Where a finger may point without covering what the card says.</summary>
    internal UiRect GoButton => (UiRect)_button.Transform;

    protected override void OnStarted() => OnClick(_button, static model => model.OnClicked is { } clicked ? clicked.Invoke : null);

    protected override void OnModelChanged()
    {
        if (Model is not { } path) return;
        var rect = (UiRect)Transform;
        rect.AnchorMin = rect.AnchorMax = rect.Pivot = new Vector2(path.IsRightAligned ? 1 : 0, 1);
        _title.Text = path.IsBranch ? path.ThemeName : MainPath;
        _powerLevelText.Text = NumberTexts.Of(path.PowerLevel);
        var tier = _characterDifficultyTierConfig.GetDifficultyTier(path.CurrentPowerLevel, path.PowerLevel);
        _powerLevelText.Colour = _difficultyText.Colour = _difficultyBar.Colour = _difficultyArrow.Colour = tier.TierColour;
        _difficultyText.Text = tier.TierName ?? "";
        _difficultyBar.Object.Active = !path.IsPeaceful;
        _difficultyArrow.Object.Active = path.Rooms.Count == 1; // beside more icons there is no room for it
        _roomText.Text = path.Rooms switch
        {
            [{ RoomType: EncounterType.Healing }] when path.CanCharge => _healsText,
            [{ RoomType: EncounterType.Treasure, IsPeaceful: false }] => _guardedText,
            [var room] => _roomNames[room.RoomType],
            [{ RoomType: EncounterType.Healing }, ..] when !path.IsPeaceful => _restedText,
            _ => $"{path.Rooms.Count} rooms",
        };
        _wayText.Object.Active = path.IsBranch;
        _wayText.Text = WhatIsMissed(path);
        _restLayout.Active = path.RoomsToRest != 1;
        _restText.Text = path.RoomsToRest is { } rooms ? string.Format(CultureInfo.InvariantCulture, _restString, rooms) : _noRestText;
        (_thumbnail.Sprite, _lockedThumbnail.Sprite) = (path.ThemeImage, path.ThemeLockedImage);
        _questIcon.Active = path.HasQuest;
        ShowContents(path);

        _lockedText.Text = string.Format(CultureInfo.InvariantCulture, _lockedString, (path.RealmLevelRequired ?? 0) + 1);
        foreach (var element in _lockedElements) element.Active = path.Locked;
        foreach (var element in _unlockedElements) element.Active = !path.Locked;
        _button.Interactable = !path.Locked;
        if (path is { IsBranch: true, Locked: false, FirstTimeUnlocked: true }) _unlockAnimation?.Play();
    }

    private string WhatIsMissed(NavigationButtonModel path)
    {
        if (path.ComesBack) return _comesBackText;
        if (path.MissedRoom == EncounterType.Healing) return _skipsRestText;
        string? missed = path.MissesQuest ? "quest" : path.MissedRoom is { } room ? _roomNames[room].ToLowerInvariant() : null;
        return missed == null ? path.RestsEarly ? _restsEarlyText : _missesNothingText
            : string.Format(CultureInfo.InvariantCulture, _missesText, missed);
    }

    private void ShowContents(NavigationButtonModel path)
    {
        var loot = path.GuaranteedLoot;
        if (path.HasFinds) loot = [new NavigationButtonModel.Loot(_findIcon, _findBackground), .. loot];
        _lootText.Text = loot.Count > 0 ? SomeLoot : NoLoot;
        foreach (var (i, slot) in _loot.Index())
        {
            slot.Root.Active = i < loot.Count;
            if (slot.Root.Active) (slot.Icon.Sprite, slot.Background.Sprite) = loot[i];
        }
        foreach (var (i, slot) in _rooms.Index())
        {
            slot.Root.Active = i < path.Rooms.Count;
            if (!slot.Root.Active) continue;
            var assets = _encounterAssetConfig.GetEncounterAssets(
                path.Rooms[i].RoomType, path.Rooms[i].IsPeaceful, path.Locked, path.IsBranch);
            (slot.Icon.Sprite, slot.Background.Sprite, slot.Background.Colour) = (assets.Icon, assets.Marker, assets.Colour);
        }
    }

    /// <summary>An icon on a ground.</summary>
    public sealed class Slot
    {
        [Authored(Required = true)] public Image Background = null!;
        [Authored(Required = true)] public Image Icon = null!;

        public SceneObject Root => Background.Object;
    }
}

public sealed class NavigationButtonPoolViewModel : ViewModelPool<NavigationButtonModel>;
