using Engine.Injection;
using Engine.Streams;
using R3;
using Talvik.Audio;
using Talvik.Dialogue;
using Talvik.Scenes;

namespace Talvik.Animatics;

public delegate void OnAnimaticComplete();

/// <summary>Takes the player to the scene of an animatic, without music, and tells the caller when it is over.</summary>
public sealed class AnimaticService
{
    [Inject] private readonly SceneLoaderService _sceneLoaderService = null!;
    [Inject] private readonly DialogueService _dialogueService = null!;
    [Inject(Optional = true)] private readonly AudioService? _audioService;

    private readonly Event<Unit> _completing = new();
    private OnAnimaticComplete? _onComplete;

    /// <summary>Told first when an animatic ends, so that its stages stop before its last line is taken away.</summary>
    public Observable<Unit> ObserveCompleting => _completing;

    /// <summary>Returns at once.</summary>
    /// <param name="onComplete">Has to lead out of the animatic's scene.</param>
    /// <returns>False, with nothing changed, if the scene cannot be switched now.</returns>
    public bool ShowAnimatic(AnimaticConfig animatic, OnAnimaticComplete? onComplete)
    {
        if (!_sceneLoaderService.ChangeGameEnvironmentScene(animatic.SceneName, persistState: true)) return false;
        _audioService?.MuteAudioSources(true);
        _onComplete = onComplete;
        return true;
    }

    /// <summary>After the last stage, or to skip the rest. The caller's action runs once.</summary>
    public void CompleteAnimatic()
    {
        _completing.Publish(Unit.Default);
        _dialogueService.SetDialogue(null);
        var onComplete = _onComplete;
        _onComplete = null;
        onComplete?.Invoke();
        _audioService?.MuteAudioSources(false);
    }
}
