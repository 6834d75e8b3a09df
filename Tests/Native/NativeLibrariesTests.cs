/*
 * Checks how native functions and device classes are found by name, with managed types registered
 * in their place. A NativeFunction is resolved to an address and called through a function
 * pointer, a DeviceClass calls the methods of an ordinary class. Both must fail with a definite
 * exception when a name is missing.
 */
using System.Runtime.InteropServices;
using Engine.Native;
using Xunit;

namespace Tests.Native;

public sealed unsafe class NativeLibrariesTests
{
    private static class StandIn
    {
        [UnmanagedCallersOnly]
        private static int probe_add(int a, long b) => a + (int)b;

        /// <summary>
        /// Lacks the UnmanagedCallersOnly attribute, so looking it up must fail although the name
        /// exists.
        /// </summary>
        public static int NotAnExport() => 1;
    }

    [Fact]
    public void A_stand_in_serves_until_a_real_library_lies_in_the_folder()
    {
        NativeLibraries.Provide("host-probe", typeof(StandIn));
        var add = new NativeFunction("host-probe", "probe_add");
        Assert.Equal(5, ((delegate* unmanaged<int, long, int>)add.Address)(2, 3));
        Assert.Throws<EntryPointNotFoundException>(() => new NativeFunction("host-probe", "NotAnExport").Address);
        Assert.Throws<DllNotFoundException>(() => new NativeFunction("host-no-library", "probe_add").Address);

        string previous = NativeLibraries.Folder;
        DirectoryInfo folder = Directory.CreateTempSubdirectory("host-native");
        try
        {
            NativeLibraries.Folder = folder.FullName;
            string runtime = Path.GetDirectoryName(typeof(object).Assembly.Location)!;
            // The runtime's own native library, linked under the probe's name, serves as the real
            // one, so none has to be built.
            File.CreateSymbolicLink(Path.Combine(folder.FullName, "libhost-probe.so"), Path.Combine(runtime, "libSystem.Native.so"));

            var processId = new NativeFunction("host-probe", "SystemNative_GetPid");
            Assert.Equal(Environment.ProcessId, ((delegate* unmanaged<int>)processId.Address)());
            Assert.Throws<EntryPointNotFoundException>(() => new NativeFunction("host-probe", "probe_add").Address);
        }
        finally
        {
            // The folder setting is shared, so it is restored even if a check fails.
            NativeLibraries.Folder = previous;
            folder.Delete(recursive: true);
        }
    }

    private sealed class Counter
    {
        private int _count;

        public static Counter getInstance() => new();

        public static string join(string a, string b) => a + b;

        public static double level() => 0.5;

        public static void fail() => throw new FormatException("inside");

        public int next() => ++_count;
    }

    [Fact]
    public void Device_classes_answer_by_name_and_miss_with_an_error()
    {
        DeviceClasses.Provide("probe.Counter", typeof(Counter));
        var type = new DeviceClass("probe.Counter");
        Assert.Equal("ab", type.CallStatic<string>("join", "a", "b"));
        Assert.Equal(0.5, type.CallStatic<double>("level"));

        DeviceObject counter = type.CallStatic<DeviceObject>("getInstance");
        counter.Call("next");
        // Only the second call on the same object can give 2, so the handle must keep its
        // instance.
        Assert.Equal(2, counter.Call<int>("next"));

        Assert.Throws<TypeLoadException>(() => new DeviceClass("probe.Absent"));
        // A wrong number of arguments and an instance method called without an object both count
        // as missing.
        Assert.Throws<MissingMethodException>(() => type.CallStatic("join", "a"));
        Assert.Throws<MissingMethodException>(() => type.CallStatic("next"));
        Assert.Throws<InvalidCastException>(() => type.CallStatic<int>("level"));
        // The method's own exception must arrive as it was thrown, not wrapped by reflection.
        Assert.Throws<FormatException>(() => type.CallStatic("fail"));
    }
}
