using Engine.Content;
using Engine.Loop;
using Engine.Objects;
using Talvik.Common.Objects;
using Talvik.Screens.Heroes;
using Talvik.Screens.Widgets;

namespace Talvik.Screens.Hub;

/// <summary>
/// Lets one of all badges on the screen swell and hides the others, so that one thing is clearly next: the rewards of the player's level,
/// which the end of a run has just promised, then whatever else can be fetched, then the heroes, then the rest. The star over a hero who can
/// grow waits for the heroes' turn.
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

    private List<CtaViewModel> _badges = [];
    private CtaViewModel? _next;
    private float _nextLook;

    protected override void OnFrame()
    {
        _nextLook -= GameTime.RealDelta;
        if (_nextLook <= 0 || !_next.Exists())
        {
            _nextLook = BetweenLooks;
            _badges = [.. GameLoop.Current.Scenes.FindAll<CtaViewModel>()
                .Where(badge => badge.Model is { Visible: true } && IsMine(badge.Object.GetAbove<NextBadge>()))];
            var next = _badges.OrderBy(static badge => badge.Object.GetAbove<PlayerNameplateViewModel>() == null)
                .ThenBy(static badge => badge.Model!.Count == null)
                .ThenBy(static badge => badge.Object.GetAbove<FrontendTabViewModel>() == null).FirstOrDefault();
            if (next != _next) Swell(0);
            _next = next;
            foreach (var badge in _badges) badge.IsQuiet = badge != next && !(IsOnHeroCard(badge) && next != null && IsOnHeroCard(next));
            bool isHeroesTurn = next == null || next.Object.GetAbove<FrontendTabViewModel>() != null;
            foreach (var star in GameLoop.Current.Scenes.FindAll<EntityCta>()) star.IsQuiet = !isHeroesTurn;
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

    /// <summary>Those of several heroes mean the same, and none of them is to be overlooked.</summary>
    private static bool IsOnHeroCard(CtaViewModel badge) => badge.Object.GetAbove<SquadMemberSelectionPanelViewModel>() != null;

    private void Swell(float share)
    {
        if (!_next.Exists()) return;
        float size = float.Lerp(1, Size, share);
        _next.Transform.LocalScale = new Vector3(size, size, 1);
    }
}
