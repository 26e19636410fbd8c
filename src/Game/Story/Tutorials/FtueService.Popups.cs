/*
 * Turns four visibility flags into streams of view models. Showing a popup stores its callback and
 * raises its flag; the matching stream then carries a model, and null once it is hidden. The
 * model's action leads back here: three popups hide and then call back, while the cutscene leaves
 * hiding to its callback, if it has one.
 */
using Engine.Streams;
using R3;

namespace Talvik.Tutorials;

/// <summary>The intro cutscene and the three popups.</summary>
public sealed partial class FtueService
{
    private readonly Popup _introCutscene = new(), _comboFtuePopup = new(), _postFtuePopup = new(), _endGamePopup = new();

    /// <param name="callback">Has to hide the cutscene itself.</param>
    public void ShowIntroCutscene(Action? callback = null) => _introCutscene.Show(callback);

    public void HideIntroCutscene() => _introCutscene.Visible.Value = false;

    /// <summary>
    /// The callback is looked up when the cutscene finishes, not when the model is made.
    /// </summary>
    public Observable<IntroCutsceneModel?> ObserveIntroCutsceneModel() =>
        _introCutscene.Observe(() => new IntroCutsceneModel { OnFinish = () => (_introCutscene.Callback ?? HideIntroCutscene)() });

    public void ShowComboFtuePopup(Action? callback = null) => _comboFtuePopup.Show(callback);

    public void ShowPostFtuePopup(Action? callback = null) => _postFtuePopup.Show(callback);

    /// <summary>For wherever the game has nothing to offer yet.</summary>
    public void ShowEndGamePopup(Action? callback = null) => _endGamePopup.Show(callback);

    public Observable<ComboFtuePopupModel?> ObserveComboFtuePopupModel() =>
        _comboFtuePopup.Observe(() => new ComboFtuePopupModel { DismissClicked = _comboFtuePopup.Dismiss });

    public Observable<PostFtuePopupModel?> ObservePostFtuePopupModel() =>
        _postFtuePopup.Observe(() => new PostFtuePopupModel { DismissClicked = _postFtuePopup.Dismiss });

    public Observable<EndGamePopupModel?> ObserveEndGamePopupModel() =>
        _endGamePopup.Observe(() => new EndGamePopupModel { DismissClicked = _endGamePopup.Dismiss });

    private sealed class Popup
    {
        public CurrentValue<bool> Visible { get; } = new(false);
        /// <summary>
        /// Outlives a dismissal, until the next Show replaces it, if only with null.
        /// </summary>
        public Action? Callback { get; private set; }

        public void Show(Action? callback)
        {
            // Set first: raising the flag may run subscribers inside this call.
            Callback = callback;
            Visible.Value = true;
        }

        public void Dismiss()
        {
            // Hidden first, so that a callback which shows this popup again is not undone.
            Visible.Value = false;
            Callback?.Invoke();
        }

        /// <summary>
        /// Each subscriber gets its own model.
        /// </summary>
        public Observable<T?> Observe<T>(Func<T> create) where T : class => Visible.Select(visible => visible ? create() : null);
    }
}
