using Engine.Injection;
using Engine.Loop;
using Engine.Streams;
using R3;
using Talvik.Analytics;
using Talvik.Backend;
using Talvik.Login;
using Talvik.Notifications;
using Talvik.RemoteConfig;
using Talvik.Reports;
using Talvik.Saves;

namespace Talvik.Boot;

/// <summary>
/// Takes the game from its start to the point where it can be played: environment, login, remote configuration, save, one after the other.
/// After a failure all that is still missing can be tried again.
/// </summary>
public sealed class BootService(Container container) : IDisposable
{
    private const string Startup = "app_startup";

    [Inject] private readonly AnalyticsService _analyticsService = null!;
    [Inject] private readonly AnalyticsGameService _analyticsGameService = null!;
    [Inject] private readonly AnalyticsEventService _analyticsEventService = null!;
    [Inject] private readonly ILoginProvider _loginProvider = null!;
    [Inject] private readonly NotificationsService _notificationsService = null!;
    [Inject] private readonly IRemoteConfigProvider _remoteConfigProvider = null!;
    [Inject] private readonly SaveService _saveService = null!;
    [Inject] private readonly ServerEnvironmentService _serverEnvironmentService = null!;

    private readonly CurrentValue<bool> _initialised = new(false);
    private readonly Event<Unit> _retryRequired = new();
    private readonly CompositeDisposable _disposables = [];

    /// <summary>True once all steps have succeeded, and then for good.</summary>
    public bool Initialised => _initialised.Value;
    public Observable<bool> ObserveInitialised => _initialised;

    /// <summary>A step has failed.</summary>
    public Observable<Unit> RetryRequired => _retryRequired;

    /// <summary>When the present attempt began, in real seconds of the game's clock.</summary>
    public double LoadingStarted { get; private set; }

    /// <summary>Begins the first attempt or a new one. Its outcome is told by the streams.</summary>
    public void InitialiseGame()
    {
        _disposables.Clear();
        if (_serverEnvironmentService.ConfigValue == null && _serverEnvironmentService.HasFailed) _serverEnvironmentService.Initialize();
        Follow(_serverEnvironmentService.ObserveFailed.Where(static failed => failed), _ => SetRetryRequired());
        Follow(_serverEnvironmentService.ObserveConfig.Where(static environment => environment != null),
            environment => LogIn(environment!));
    }

    public void SetRetryRequired() => _retryRequired.Publish(Unit.Default);

    /// <summary>How long a part of the start took.</summary>
    public void SendTiming(string phase, double phaseStarted) => _analyticsEventService.SendAppLoadingAction(
        Startup, phase, GameTime.MillisecondsSince(phaseStarted), GameTime.MillisecondsSince(LoadingStarted), _loginProvider.NewUser);

    public void Dispose() => _disposables.Dispose();

    private void LogIn(ServerEnvironment environment)
    {
        LoadingStarted = GameTime.RealSeconds;
        _analyticsService.Initialise();
        if (!_loginProvider.LoggedIn) _loginProvider.Login(environment, SetRetryRequired);
        Follow(_loginProvider.ObserveLoggedIn.Where(static loggedIn => loggedIn), _ => FetchRemoteConfig());
        _notificationsService.Initialise([.. container.ResolveAll<INotificationProvider>()]);
    }

    private void FetchRemoteConfig()
    {
        SendTiming("login", LoadingStarted);
        double started = GameTime.RealSeconds;
        Follow(_remoteConfigProvider.RefreshConfig(SetRetryRequired), _ =>
        {
            SendTiming("fetchRemoteConfig", started);
            LoadSave();
        });
    }

    private void LoadSave()
    {
        double started = GameTime.RealSeconds;
        _saveService.Initialise([.. container.ResolveAll<ISaveHandler>()]);
        Follow(_saveService.Load(), _ =>
        {
            SendTiming("loadPlayerSave", started);
            _analyticsGameService.Initialise();
            _initialised.Value = true;
        });
    }

    /// <summary>Each step is taken once in an attempt, whatever its stream tells later.</summary>
    private void Follow<T>(Observable<T> stream, Action<T> goOn) => _disposables.Add(stream.Take(1).Subscribe(goOn));
}
