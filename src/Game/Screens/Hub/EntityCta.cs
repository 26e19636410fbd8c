using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Common.Streams;

namespace Talvik.Screens.Hub;

/// <summary>Shows the icon of the most important call that the behaviours of its object make.</summary>
public sealed class EntityCta : Behaviour
{
    /// <summary>The marker. A `WorldPin` keeps it over the object, so it always faces the camera.</summary>
    [Authored(Required = true)] private Image _spriteRenderer = null!;

    protected override void OnStarted()
    {
        var providers = Object.Behaviours.OfType<IEntityCtaProvider>().ToList();
        if (providers.Count == 0) return;
        Keep(providers.Select(static provider => provider.ObserveCta()).CombineLatestList()
            .Subscribe(calls =>
                _spriteRenderer.Sprite = calls.Where(static call => call?.Icon != null).MaxBy(static call => call!.Priority)?.Icon));
    }
}
