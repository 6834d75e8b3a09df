using Drovan;
using Engine;
using Ferrow;
using Game.Client;
using Tulk;
using Tulk.Impl;

namespace Tests.Harness;

/// <summary>
/// The base of tests that play the script. The system runs as in the game, with the real native bridge; the test makes
/// the script's calls and receives those of the system:
/// <code>
/// public sealed class NameTests : ScriptTest
/// {
///     [Fact]
///     public void Finds_a_child()
///     {
///         var cube = new GameObject("cube");
///         int handle = HandleOf(cube);
///         Assert.Equal("cube", Call.To(MethodSigCS.GO_GetName).With(handle).Send().ReadText());
///         Assert.Equal(["GOAlloc 1"], TakeCalls());
///     }
/// }
/// </code>
/// Requests for twins are answered with t1, t2 and so on. An error in the log fails the test unless it is taken with
/// <see cref="TakeErrors"/>. The scene objects that a test has made go with it.
/// </summary>
public abstract class ScriptTest : IDisposable
{
    private readonly Script _script = new();
    private readonly string _libraries = App.NativeLibraryPath;
    private readonly LogCapture _log = new();
    private readonly int _newestObject;

    /// <param name="start">Off for tests of the set-up itself, which call <see cref="ManagedInvokeBridge.Setup"/>.</param>
    protected ScriptTest(bool start = true)
    {
        KovaBridge.InitBridge(); // its objects are made once a run, so they must not count as this test's
        var newest = new GameObject("");
        _newestObject = newest.InstanceId;
        EngineObject.DestroyImmediate(newest);

        SkipLoadOfQualityLevels();
        Relay.Connect(_script);
        if (start)
            Start();
    }

    /// <summary>
    /// Plays the script's part in each call that it receives, and may call the system meanwhile. Returns the address
    /// that the system asks for, or null for no answer. <see cref="AnswerWithTwin"/> does it at first.
    /// </summary>
    internal Func<ReceivedCall, long?> Answer
    {
        set => _script.Answer = value;
    }

    /// <summary>Every line since the start or since <see cref="TakeErrors"/>.</summary>
    internal LogCapture EngineLog => _log;

    /// <summary>
    /// For every test that starts the system. The first start would load them in the background: that logs in some later
    /// frame, and fails, for all who share its files, when the next test has brought content of its own by then.
    /// </summary>
    internal static void SkipLoadOfQualityLevels()
    {
        if (QualitySettingsImpl._scalability_settings == null)
            QualitySettingsImpl._scalability_settings = new ScalabilitySettings();
    }

    internal long? AnswerWithTwin(ReceivedCall call) => _script.AnswerWithTwin(call);

    internal Twin NewTwin() => _script.NewTwin();

    /// <summary>The calls since the last time, in order, each as its name and arguments.</summary>
    internal string[] TakeCalls() => [.. TakeReceived().Select(call => call.ToString())];

    /// <summary>The same, to be read argument by argument.</summary>
    internal ReceivedCall[] TakeReceived()
    {
        ReceivedCall[] calls = [.. _script.Calls];
        _script.Calls.Clear();
        return calls;
    }

    internal string[] TakeErrors()
    {
        string[] errors = [.. _log.Errors];
        _log.Clear();
        return errors;
    }

    /// <summary>The handle of a twin that the system has asked for.</summary>
    internal int HandleOf(LongPtr twin) => _script.Handles[new Twin((long)twin.pointer)];

    /// <summary>Hands a scene object to the script if it does not know it yet.</summary>
    internal int HandleOf(GameObject gameObject) => HandleOf(gameObject.ToNativePointer());

    /// <summary>The same for a component, whose type is registered on the way.</summary>
    internal int HandleOf(Component component)
    {
        HandleOf(component.GetType());
        return HandleOf(component.ToNativePointer());
    }

    internal int HandleOf(Type componentType)
    {
        var wrapper = BindingObjectManager.FindWrapper<ComponentTypeWrapper>(componentType);
        if (wrapper == null)
            wrapper = new ComponentTypeWrapper(componentType, NewTwin());
        return wrapper.managed_token;
    }

    public virtual void Dispose()
    {
        GC.SuppressFinalize(this);
        ManagedInvokeBridge.Release(skip_script_release: false);
        foreach (GameObject left in ObjectRegistry.All<GameObject>())
        {
            // The fields of a test class are made before the constructor here runs.
            bool isOfThisTest = left.InstanceId > _newestObject || left.Scene == SceneManager.ActiveState;
            if (left != null && !left.IsTemplate && isOfThisTest)
                EngineObject.DestroyImmediate(left);
        }

        App.NativeLibraryPath = _libraries;
        _log.Dispose();
        string[] errors = [.. _script.Errors, .. TakeErrors()];
        if (errors.Length > 0)
            throw new InvalidOperationException("The test left errors in the log: " + string.Join(Environment.NewLine, errors));
    }

    private void Start()
    {
        if (!ManagedInvokeBridge.Setup())
        {
            _log.Dispose();
            throw new InvalidOperationException("The system cannot be set up. " + string.Join(Environment.NewLine, _log.Errors));
        }

        TakeCalls();
    }

    private sealed class Script : IScript
    {
        private int _lastTwin;

        internal Script() => Answer = AnswerWithTwin;

        internal Func<ReceivedCall, long?> Answer { get; set; }

        internal List<ReceivedCall> Calls { get; } = [];

        internal Dictionary<Twin, int> Handles { get; } = [];

        internal List<string> Errors { get; } = [];

        internal Twin NewTwin() => Twin.Number(++_lastTwin);

        internal long? AnswerWithTwin(ReceivedCall call)
        {
            if (!call.AsksForTwin)
                return null;

            Twin twin = NewTwin();
            Handles[twin] = BitConverter.ToInt32(call.Arguments, call.Arguments.Length - sizeof(int));
            return twin.Address;
        }

        public long? Handle(MethodSigScript id, ref MessageReader arguments)
        {
            var call = new ReceivedCall(id, arguments.ReadRest().ToArray());
            Calls.Add(call);
            return Answer(call);
        }

        // Reported when the test ends: an exception cannot cross the native libraries.
        public void Report(Exception error) => Errors.Add(error.ToString());
    }
}
