using Engine.Injection;
using Engine.Loop;
using R3;
using Talvik.Saves;

namespace Talvik.Screens.Run;

/// <summary>Tells at each failed save, and in each new place until one succeeds, that progress does not reach the disk.</summary>
public sealed class SaveNotice : FadingNotice
{
    [Inject] private readonly SaveService _saveService = null!;

    protected override void OnStarted() => Keep(_saveService.ObserveFailing.Subscribe(isFailing =>
    {
        if (isFailing) Show().Detach();
        else Hide();
    }));
}
