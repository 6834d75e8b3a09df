namespace Tamber;

/// <summary>What the law asks for: age, cookies, the agreement and real names.</summary>
public interface IComplianceService : IService
{
    IAgeGateService AgeGate { get; }

    ICookieService Cookie { get; }

    IProtocolService Protocol { get; }

    IRealNameService RealName { get; }
}

/// <summary>Each of the four registers with the device side when it is made.</summary>
public sealed class ComplianceService : IComplianceService
{
    public IAgeGateService AgeGate { get; } = new AgeGateService();

    public ICookieService Cookie { get; } = new CookieService();

    public IProtocolService Protocol { get; } = new ProtocolService();

    public IRealNameService RealName { get; } = new RealNameService();
}
