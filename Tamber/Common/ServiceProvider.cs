namespace Tamber;

/// <summary>Marks the classes of services.</summary>
public interface IService;

public interface IServiceProvider
{
    void OnGetService(ServiceType type, string module);
}

/// <summary>A phone needs no preparation for any service.</summary>
public sealed class MobileServiceProvider : IServiceProvider
{
    public void OnGetService(ServiceType type, string module)
    {
    }
}

/// <summary>Makes each service on its first use and keeps it. Any thread.</summary>
public sealed class ServiceProvider
{
    private readonly Lock thisLock = new();

    internal readonly Dictionary<string, IService> serviceProviderMap = [];

    private ServiceProvider()
    {
    }

    public static ServiceProvider Instance { get; } = new();

    public IServiceProvider serviceProvider { get; } = new MobileServiceProvider();

    /// <summary>The object of the class "Tamber.{type}{module}Service"; null when the program has no such class.</summary>
    public IService? GetService(ServiceType type, string module = "")
    {
        string key = type + module;
        lock (thisLock)
        {
            if (serviceProviderMap.TryGetValue(key, out IService? service))
                return service;
            if (InnerTools.GetTamberType($"Tamber.{key}Service") is not { } serviceClass)
                return null;
            return serviceProviderMap[key] = (IService)Activator.CreateInstance(serviceClass)!;
        }
    }
}
