namespace Engine.Native;

/// <summary>A device-side class. Asking for one that does not exist is an error.</summary>
public sealed class DeviceClass(string name)
{
    private readonly Type _type = DeviceClasses.Find(name);

    public void CallStatic(string method, params ReadOnlySpan<object?> arguments) => DeviceMethods.Call(_type, null, method, arguments);

    /// <summary>T is text, bool, int or double, or <see cref="DeviceObject"/> for everything else.</summary>
    public T CallStatic<T>(string method, params ReadOnlySpan<object?> arguments) =>
        DeviceMethods.Convert<T>(DeviceMethods.Call(_type, null, method, arguments), _type, method);
}

/// <summary>An object of a device-side class, as the device's own methods return it.</summary>
public sealed class DeviceObject
{
    private readonly object _target;

    internal DeviceObject(object target) => _target = target;

    public void Call(string method, params ReadOnlySpan<object?> arguments) =>
        DeviceMethods.Call(_target.GetType(), _target, method, arguments);

    public T Call<T>(string method, params ReadOnlySpan<object?> arguments) =>
        DeviceMethods.Convert<T>(DeviceMethods.Call(_target.GetType(), _target, method, arguments), _target.GetType(), method);
}
