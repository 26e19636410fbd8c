using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using R3;
using Talvik.Common.Objects;
using Talvik.Hub;
using Talvik.Screens.Heroes;
using Talvik.Screens.Widgets;
using Talvik.Tutorials;
using Talvik.UI;

namespace Talvik.Screens.Hub;

/// <summary>
/// Lets one of all badges on the screen swell and hides the others, so that one thing is clearly next: whatever can be fetched, then what the
/// open screen has, then the other tabs. In the courtyard all of them wait while its button says what is next, and until the first run all but those
/// of heroes, who only call for what a rank has brought, and of buildings that the player has opened: the first locker is free, and a hero is in it.
/// </summary>
public sealed class NextBadge : Behaviour
{
    private const float BetweenLooks = 0.5f, Size = 1.2f;

    /// <summary>Seconds from one swelling to the next.</summary>
    private const float Beat = 1.2f;

    /// <summary>
    /// Leaves out what lies beside or over its own screen. Otherwise only screens are left out that have one of their own.
    /// </summary>
    [Authored] private bool _isForOneScreen;

    [Inject] private readonly NextStepService _nextStepService = null!;
    [Inject] private readonly FtueService _ftueService = null!;
    [Inject] private readonly FrontendNavigationService _frontendNavigationService = null!;

    private List<CtaViewModel> _badges = [];
    private CtaViewModel? _next;
    private bool _isSaidInWords;
    private float _nextLook;

    protected override void OnStarted()
    {
        if (_isForOneScreen) return;
        Keep(_nextStepService.ObserveCalling().CombineLatest(_frontendNavigationService.ObserveActiveScreen(),
            static (calls, screen) => calls && screen == FrontEndScreenType.Hub).Subscribe(isSaid =>
            {
                _isSaidInWords = isSaid;
                _nextLook = 0;
            }));
    }

    protected override void OnFrame()
    {
        _nextLook -= GameTime.RealDelta;
        if (_nextLook <= 0)
        {
            _nextLook = BetweenLooks;
            _badges = [.. GameLoop.Current.Scenes.FindAll<CtaViewModel>()
                .Where(badge => badge.Model is { Visible: true } && IsMine(badge.Object.GetAbove<NextBadge>()))];
            var next = _isSaidInWords ? null : _badges.Where(badge => !_ftueService.IsBeforeFirstRun || IsOnHero(badge) || IsOnBuilding(badge))
                .OrderBy(static badge => badge.Model!.Count == null).ThenBy(IsOnTab).FirstOrDefault();
            if (next != _next) Swell(0);
            _next = next;
            foreach (var badge in _badges) badge.IsQuiet = badge != next && !(next != null && AreAlike(badge, next));
        }
        Swell(MathF.Max(0, MathF.Sin((float)(GameTime.RealSeconds % Beat / Beat) * MathF.Tau)));
    }

    protected override void OnDisabled()
    {
        Swell(0);
        foreach (var badge in _badges.Where(static badge => badge.Exists())) badge.IsQuiet = false;
        _nextLook = 0;
    }

    private bool IsMine(NextBadge? closest) => closest == this || (closest == null && !_isForOneScreen);

    /// <summary>
    /// Those of several heroes mean the same, and those of several tabs lead to different things: none of them is to be overlooked.
    /// </summary>
    private static bool AreAlike(CtaViewModel badge, CtaViewModel next) =>
        (IsOnHeroCard(badge) && IsOnHeroCard(next)) || (IsOnTab(badge) && IsOnTab(next));

    private static bool IsOnTab(CtaViewModel badge) => badge.Object.GetAbove<FrontendTabViewModel>() != null;

    private static bool IsOnHeroCard(CtaViewModel badge) => badge.Object.GetAbove<SquadMemberSelectionPanelViewModel>() != null;

    private static bool IsOnHero(CtaViewModel badge) =>
        IsOnHeroCard(badge) || badge.Object.GetAbove<CharacterUpgradeScreenViewModel>() != null;

    private static bool IsOnBuilding(CtaViewModel badge) => badge.Object.GetAbove<HubInteractionOverlay>() != null;

    private void Swell(float share)
    {
        if (!_next.Exists()) return;
        float size = float.Lerp(1, Size, share);
        _next.Transform.LocalScale = new Vector3(size, size, 1);
    }
}
