/*
 * Covers what surrounds the bridge: masking secrets in logged packets, switching debug lines on
 * and off, answering calls from mock files, and reaching classes by name through reflection. The
 * mock test writes JSON files to a temporary folder, points App.StreamingAssetsPath at it and
 * loads them with InitMockData before asking for answers. LogUtils, MockUtils, BridgeCore and App
 * hold static state here, so tests that change it put it back, mostly in finally blocks.
 */
using Engine;
using Engine.Json;
using Ferrow;
using Xunit;

namespace Tests.Kova;

public sealed class LogAndMockTests
{
    /// <summary>
    /// Names match in any case and as part of a longer name, and an object under such a name is
    /// masked whole. A numeric code is a result and stays at the top level or directly in data, but
    /// inside param, or as text, it is masked. Strings that hold JSON are cleaned inside and
    /// written back as strings, while broken JSON stays as it is. In a URL the query value goes and
    /// the fragment stays. Text that is not JSON is reduced to its length, 9 for token=abc.
    /// </summary>
    [Theory]
    [InlineData("{\"code\":7,\"failMsg\":\"x\"}", "{\"code\":7,\"failMsg\":\"x\"}")]
    [InlineData("{\"param\":\"{\\\"mobile\\\":1,\\\"code\\\":1234}\"}", "{\"param\":\"{\\\"mobile\\\":1,\\\"code\\\":\\\"***\\\"}\"}")]
    [InlineData("{\"param\":{\"data\":\"{\\\"cdKey\\\":\\\"G\\\"}\"}}", "{\"param\":{\"data\":\"{\\\"cdKey\\\":\\\"***\\\"}\"}}")]
    [InlineData("{\"param\":{\"newAccountPassword\":\"p\",\"accountCode\":\"c\"}}", "{\"param\":{\"newAccountPassword\":\"***\",\"accountCode\":\"***\"}}")]
    [InlineData("{\"data\":{\"code\":0,\"accessToken\":{\"t\":1},\"list\":[{\"TOKEN\":\"t\"}]}}", "{\"data\":{\"code\":0,\"accessToken\":\"***\",\"list\":[{\"TOKEN\":\"***\"}]}}")]
    [InlineData("{\"data\":{\"code\":\"SMS\",\"text\":\"[not json\"}}", "{\"data\":{\"code\":\"***\",\"text\":\"[not json\"}}")]
    [InlineData("{\"url\":\"https://a.org/?id=1&access_token=a.b%3D&code=7#x\"}", "{\"url\":\"https://a.org/?id=1&access_token=***&code=***#x\"}")]
    [InlineData("token=abc", "(9 characters that are not JSON)")]
    public void Packets_are_logged_without_secrets(string packet, string logged) => Assert.Equal(logged, SecretFilter.Clean(packet));

    [Theory]
    [InlineData(1)]
    [InlineData(0)]
    public void No_secret_of_a_call_reaches_the_debug_log(int protocolVersion)
    {
        using var session = new BridgeSession(protocolVersion);
        string target = BridgeSession.NewName();
        // The reply pairs a secret with a harmless member, so its log line can be recognised by
        // "shown" after masking.
        session.Device.Serve(target, _ => new JsonValue { ["token"] = "SECRET", ["open"] = "shown" });
        var sink = new List<string>();
        LogUtils.DEBUG = true;
        LogUtils.LogDelegate = sink.Add;
        try
        {
            session.Call(target, new JsonValue { ["password"] = "SECRET", ["code"] = "SECRET" });
            session.RunFrame();
            KovaBridge.CallSync(target, new JsonValue { ["accessToken"] = "SECRET" });
        }
        finally
        {
            LogUtils.DEBUG = false;
            LogUtils.LogDelegate = null;
        }
        // Without this count the test could pass because nothing was logged. Three lines must show
        // packet contents; the form with a backslash matches a password member inside JSON that is
        // itself quoted as a string.
        Assert.Equal(3, sink.Count(line => line.Contains("shown") || line.Contains("\"password") || line.Contains("password\\")));
        Assert.DoesNotContain(session.Log.Lines, line => line.Message.Contains("SECRET"));
        Assert.All(sink, line => Assert.StartsWith("[KovaBridge]:", line));
    }

    [Fact]
    public void Debug_lines_are_off_until_asked_for()
    {
        using var log = new LogCapture();
        // While DEBUG is off, D and V write nothing but W and E still do.
        LogUtils.D("x");
        LogUtils.V("x");
        LogUtils.W("x");
        LogUtils.E("y");
        LogUtils.DEBUG = true;
        LogUtils.D("HandleMsgFromNative:", null);
        // V stays silent even with DEBUG on, so the six calls leave three lines.
        LogUtils.V("below the level");
        LogUtils.DEBUG = false;
        Assert.Equal(
            [(LogLevel.Warning, "[KovaBridge]:x"), (LogLevel.Error, "[KovaBridge]:y"), (LogLevel.Information, "[KovaBridge]:HandleMsgFromNative:null")],
            log.Lines);
    }

    [Fact]
    public void Mock_files_answer_calls_and_raise_events()
    {
        using var session = new BridgeSession();
        string previous = App.StreamingAssetsPath;
        DirectoryInfo folder = Directory.CreateTempSubdirectory("host-mock");
        try
        {
            App.StreamingAssetsPath = folder.FullName;
            MockUtils.InitMockData(); // no folder, no data
            // In mode 0 each method's own enable flag decides: "m" is answered and "off" is not.
            Write("a.json", """{"mode":0,"methods":[{"target":"m","enable":true,"data":3},{"target":"off","enable":false,"data":1}]}""");
            // In mode 1 entries are served although they carry no enable flag. The name ends in
            // json without a dot and the file is still read, unlike c.json.bak.
            Write("bxjson", """{"mode":1,"name":"all","methods":[{"target":"object","data":{"a":1}}],"events":[{"target":"e","data":[{"n":1},{"n":2,"tag":"second"}]}]}""");
            Write("c.json.bak", "not read");
            // Mode 2 switches the whole file off, even for a method marked as enabled.
            Write("d.json", """{"mode":2,"methods":[{"target":"disabled","enable":true,"data":1}]}""");
            MockUtils.InitMockData();

            Assert.True(MockUtils.CallSync("m", out object? value));
            // A simple value comes out as a plain int, whereas the object below stays a JsonValue.
            Assert.Equal(3, value);
            Assert.True(MockUtils.CallSync("object", out value));
            Assert.Equal("{\"a\":1}", ((JsonValue)value!).ToJson());
            Assert.False(MockUtils.CallSync("off", out _));
            Assert.False(MockUtils.CallSync("disabled", out _));

            var outcomes = new List<string>();
            BridgeCallBack note = session.Note(outcomes);
            // The callback is answered without a frame being run. For "absent" the result is false
            // and the callback is left alone, so the caller can go on to the real bridge.
            Assert.True(MockUtils.Call("m", null, note));
            Assert.False(MockUtils.Call("absent", null, note));
            BridgeCore.Listen("e", true, note);
            // A string picks the entry with that tag, giving n = 2. An unknown tag falls back to
            // the first entry, n = 1, and a JsonValue is itself sent as the data, giving 9.
            MockUtils.InvokeMockEvent("e", "second");
            MockUtils.InvokeMockEvent("e", "no such tag");
            MockUtils.InvokeMockEvent("e", new JsonValue(9));
            MockUtils.InvokeMockEvent("absent", new JsonValue(9));
            Assert.Equal(["success 3", "success {\"n\":2,\"tag\":\"second\"}", "success {\"n\":1}", "success 9"], outcomes);
        }
        finally
        {
            // The mock data and the listener on the fixed name "e" are static and would otherwise
            // remain for other tests.
            MockUtils.ClearMockData();
            BridgeCore.UnListen("e");
            App.StreamingAssetsPath = previous;
            folder.Delete(recursive: true);
        }

        void Write(string name, string text)
        {
            folder.CreateSubdirectory("Mock");
            File.WriteAllText(Path.Combine(folder.FullName, "Mock", name), text);
        }
    }

    public sealed class Probed
    {
        public static int Property => 3;

        public int Twice(int number) => 2 * number;

        public static void Fail() => throw new FormatException("inside");
    }

    [Fact]
    public void Optional_classes_are_found_and_called_by_name()
    {
        using var log = new LogCapture();
        string name = typeof(Probed).FullName!;
        Assert.True(InvokeClassStaticMethodResult.existClass(name));
        Assert.Same(typeof(Probed).Assembly, InvokeClassStaticMethodResult.getAssemblyOfClass(name));
        Assert.False(InvokeClassStaticMethodResult.existClass("Ferrow.BaseReactNativeSDK"));

        // A property can be asked for by name like a method, and its value arrives in Return.
        Assert.Equal(3, InvokeClassStaticMethodResult.InvokeMethod(name, null, "Property", null, false)[0].Return);
        Assert.Equal(8, InvokeClassStaticMethodResult.InvokeMethod(name, new Probed(), "Twice", [typeof(int)], false, 4)[0].Return);
        Assert.Null(InvokeClassStaticMethodResult.InvokeMethod(name, null, "Twice", null, false, 4)[0].Return); // no object
        InvokeClassStaticMethodResult failed = InvokeClassStaticMethodResult.InvokeMethod(name, null, "Fail", null, false)[0];
        // The exception is the one thrown inside, not reflection's wrapper around it. Void is
        // false here although Fail is declared void.
        Assert.Equal(("inside", false), (failed.Exception!.Message, failed.Void));
        // With true as the fifth argument the exception reaches the caller, again unwrapped, since
        // Assert.Throws accepts the exact type alone.
        Assert.Throws<FormatException>(() => InvokeClassStaticMethodResult.InvokeMethod(name, null, "Fail", null, true));

        Assert.Empty(InvokeClassStaticMethodResult.InvokeMethod(name, null, "Absent", null, false));
        Assert.Empty(InvokeClassStaticMethodResult.InvokeMethod("Absent", null, "x", null, false));
        // A missing method or class gives an empty result and one logged error. The failures
        // before them, a missing object and a throwing method, have logged nothing.
        Assert.Equal(["[KovaBridge]:invoke method failed:Absent", "[KovaBridge]:not find class:Absent"], log.Errors);
    }
}
