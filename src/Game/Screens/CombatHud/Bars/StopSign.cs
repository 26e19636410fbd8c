using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Rendering;
using Engine.Ui;
using Engine.Values;
using Talvik.Abilities;
using Talvik.Common.Objects;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Presentation.Cameras;
using Talvik.Roster;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// Stands over whoever the player has to do something about: a foe who winds up a great blow or stands open after it, or a hero who was called. A
/// clock tells how much time is left, words what to do, and a mark which cards do it.
/// </summary>
public sealed partial class StopSign : Behaviour
{
    private const float Gap = 4;

    /// <summary>Units from the place of a plain sign to its upper edge. Higher ones come down by the rest, below what lies at the top.</summary>
    private const float UsualReach = 74;

    /// <summary>Units by which it stands lower over whoever leads the fight: their bar lies at the top, and not over their head.</summary>
    private const float NoBar = 22;

    /// <summary>Units that stay free at both sides of the picture.</summary>
    private const float Edge = 8;

    /// <summary>How large a new one is, and how fast it grows.</summary>
    private const float NewSize = 0.72f, Pace = 14;

    /// <summary>Sizes that nobody can tell apart, and the same for places, in pixels.</summary>
    private const float SameSize = 0.02f, Rounding = 0.1f;

    [Authored(Required = true)] private UiRect _root = null!;
    [Authored(Required = true)] private Image _ground = null!;
    [Authored(Required = true)] private Image _clock = null!;

    /// <summary>The colour of the clock while an answer brings mana.</summary>
    [Authored] private Colour _early = Colour.White;

    /// <summary>The last part of the clock, for whoever dares to wait for it. It is there from the start: not every clock has one.</summary>
    [Authored(Required = true)] private Image _lastPart = null!;

    /// <summary>Colours of that part before it has begun, when it must not call for a press, and from then on.</summary>
    [Authored] private Colour _lastPartAhead = Colour.White, _lastPartNow = Colour.White;

    /// <summary>Seen, and heard, as that part begins: what a card does now counts double. The edge of the sign changes its colour too.</summary>
    [Authored] private SceneObject? _double;

    [Authored(Required = true)] private Label _word = null!;

    /// <summary>Its grounds for what has to be done about a blow, in the order of <see cref="BlowAnswer"/>. Without any it keeps its own.</summary>
    [Authored] private Sprite[] _grounds = [];

    /// <summary>In place of them and of the marks where a foe holds something that players may have.</summary>
    [Authored] private Sprite? _giftGround, _giftMark;

    /// <summary>The mark of the cards that do it, beside the word.</summary>
    [Authored] private Image? _mark;

    /// <summary>What it shows, in the same order. Without any it keeps its own.</summary>
    [Authored] private Sprite[] _marks = [];

    /// <summary>The mark of those who do it in another way, where players choose.</summary>
    [Authored] private Image? _otherMark;

    [Inject] private readonly CameraService _cameraService = null!;
    [Inject] private readonly CharacterService _characterService = null!;
    [Inject] private readonly CombatService _combatService = null!;

    private readonly List<Area> _taken = [];
    private ReadingOrder? _order;
    private StopSign[] _readBefore = [];
    private bool _mayDouble;
    private ClearSide _side = null!;
    private Vector2? _place;

    /// <summary>Over whom it stands.</summary>
    public BaseStats? Who { get; private set; }

    /// <summary>In units, as are the others.</summary>
    private Vector2 Size => _root.Size * _root.LocalScale.X;

    /// <summary>With what stands on its upper edge, also before that is seen: the sign is not to hop just then.</summary>
    private Vector2 Room => Size with { Y = Size.Y + (_mayDouble ? Above(_double!) * _root.LocalScale.X : 0) };

    /// <summary>From its place up to its lower edge.</summary>
    private float Rise => _root.AnchoredPosition.Y + _root.LocalMin.Y * _root.LocalScale.Y;

    /// <param name="who">None hides the sign.</param>
    /// <param name="timeLeft">As a share. Without any there is no clock.</param>
    /// <param name="word">An empty one leaves its clock to speak for itself.</param>
    /// <param name="answer">What has to be done about it.</param>
    /// <param name="lastPart">As a share of the whole time, if it can be stopped late.</param>
    /// <param name="paysEarly">Whether an answer brings mana before that part.</param>
    /// <param name="isMarked">Whether cards wear its mark.</param>
    /// <param name="isGift">It asks for nothing: the word tells what players may have.</param>
    public void Show(BaseStats? who, float timeLeft = 0, string word = "", BlowAnswer answer = BlowAnswer.Stop, float lastPart = 0,
        bool paysEarly = false, bool isMarked = true, bool isGift = false)
    {
        if (who == null)
        {
            Enabled = false;
            _side.Leave();
            Hide();
            return;
        }
        if (!Enabled || who != Who)
        {
            _root.Object.Active = true; // it is laid out before it is placed
            SetSize(NewSize);
        }
        Enabled = true;
        if (_grounds.Length > 0) _ground.Sprite = isGift ? _giftGround : _grounds[(int)answer];
        _line.Sprite = _ground.Sprite;
        (Who, _clock.FillAmount, _word.Text) = (who, timeLeft, word);
        _clock.Object.Parent!.Active = timeLeft > 0;
        _clock.Colour = paysEarly ? _early : Colour.White;
        bool isLast = lastPart > 0 && timeLeft <= lastPart;
        (_lastPart.FillAmount, _lastPart.Colour) = (MathF.Min(timeLeft, lastPart), isLast ? _lastPartNow : _lastPartAhead);
        _ground.Chosen = isLast;
        _mayDouble = lastPart > 0 && _double != null;
        _double?.Active = isLast && _mayDouble;
        _word.Object.Active = word != "";
        _mark?.Object.Active = isMarked;
        if (_marks.Length > 0) _mark?.Sprite = isGift ? _giftMark : _marks[(int)answer];
        _otherMark?.Object.Active = isMarked && answer == BlowAnswer.Either;
    }

    /// <summary>It speaks next for whom the other one stood, and stays where that was.</summary>
    public void ChangeSidesWith(StopSign other) => (_side, other._side) = (other._side, _side);

    protected override void OnCreated()
    {
        _side = new ClearSide(_characterService, _combatService);
        _line = _tie.Object.Get<Image>()!;
        _order = Object.GetAbove<ReadingOrder>();
        _readBefore = _order?.FindSignsBefore(this) ?? [];
        _tipDepth = _tip.AnchoredPosition.Y - Rise;
        Show(who: null);
    }

    protected override void OnStarted() => LayTieBelowAll();

    protected override void OnPlacing()
    {
        Grow();
        _place = Who.Exists() && _cameraService.MainCamera is { } camera ? FindPlace(camera.View, Who) : null;
        if (_place is not { } place)
        {
            Hide();
            return;
        }
        _root.Object.Active = true;
        _place = place = KeepBelowHud(MakeWay(KeepInside(place)));
        ((UiRect)Transform).ScreenPosition = place;
        TieTo(Who!, place);
    }

    private Vector2? FindPlace(CameraView view, BaseStats who)
    {
        // As large as it will be: where it stands now is where it stays.
        var size = Room / _root.LocalScale.X;
        float topMargin = (_order?.FindTopMargin(view, who, size.X / 2) ?? 0) + MathF.Max(0, Rise + size.Y - UsualReach);
        var head = who.HealthBarPosition.Position;
        if (ScreenAnchor.Find(view, head, topMargin) is not { } overHead) return null;
        if (EnemyConfig.Of(who) is { LeadsFight: true }) overHead.Y = MathF.Min(overHead.Y, view.ToScreen(head).Y - NoBar * GameScreen.Scale);
        _taken.Clear();
        foreach (var other in _readBefore)
            if (other._place is { } taken) _taken.Add(other.AreaAt(taken));
        return _side.Find(view, who, overHead, size, Rise, highest: GameScreen.Height - topMargin * GameScreen.Scale, _taken);
    }

    /// <summary>How far a part on the upper edge of the sign stands out.</summary>
    private static float Above(SceneObject part) => (UiRect)part.Transform is var rect ? rect.AnchoredPosition.Y + rect.LocalMin.Y + rect.Size.Y : 0;

    private void SetSize(float size) => _root.LocalScale = new Vector3(size, size, 1);

    private void Grow()
    {
        float now = _root.LocalScale.X;
        if (now != 1) SetSize(1 - now < SameSize ? 1 : float.Lerp(now, 1, MathF.Min(1, Pace * GameTime.RealDelta)));
    }

    private void Hide()
    {
        _place = null;
        _root.Object.Active = _tie.Object.Active = _tip.Object.Active = false;
    }

    /// <summary>Whoever stands at the edge of the picture has their sign further in, whole, and its line leads to them.</summary>
    private Vector2 KeepInside(Vector2 place)
    {
        float half = (Size.X / 2 + Edge) * GameScreen.Scale;
        return place with { X = Math.Clamp(place.X, half, MathF.Max(half, GameScreen.Width - half)) };
    }

    private Vector2 KeepBelowHud(Vector2 place)
    {
        var area = AreaAt(place);
        return place with { Y = place.Y - (_order?.FindWayDown(area with { Top = area.Top + Gap * GameScreen.Scale }) ?? 0) };
    }

    private Area AreaAt(Vector2 place)
    {
        var (half, low) = (Size.X / 2 * GameScreen.Scale, place.Y + Rise * GameScreen.Scale);
        return new Area(place.X - half, low, place.X + half, low + Room.Y * GameScreen.Scale);
    }

    /// <summary>To the nearest side where it lies on no other sign, so that each stays with its own.</summary>
    private Vector2 MakeWay(Vector2 place)
    {
        if (IsFree(place)) return place;
        var (best, least) = (place, float.MaxValue);
        foreach (var other in _readBefore)
        {
            if (other._place is not { } taken) continue;
            float room = RoomBeside(other);
            Try(place with { Y = taken.Y + MathF.Max(Room.Y, other.Room.Y) * GameScreen.Scale });
            Try(place with { X = taken.X - room });
            Try(place with { X = taken.X + room });
        }
        return best;

        void Try(Vector2 aside)
        {
            if (Vector2.Distance(aside, place) is var way && way < least && KeepBelowHud(KeepInside(aside)) == aside && IsFree(aside))
                (best, least) = (aside, way);
        }
    }

    private bool IsFree(Vector2 place)
    {
        foreach (var other in _readBefore)
            if (other._place is { } taken && MathF.Abs(place.Y - taken.Y) < MathF.Max(Room.Y, other.Room.Y) * GameScreen.Scale - Rounding
                && MathF.Abs(place.X - taken.X) < RoomBeside(other) - Rounding) return false;
        return true;
    }

    /// <summary>From the middle of that sign to its own, in pixels.</summary>
    private float RoomBeside(StopSign other) => ((Size.X + other.Size.X) / 2 + Gap) * GameScreen.Scale;
}
