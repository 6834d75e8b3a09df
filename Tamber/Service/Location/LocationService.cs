using Ferrow;

namespace Tamber;

public delegate void FetchLocationInfoDelegate(Result result, LocationInfo? location);

public interface ILocationService : IService
{
    void FetchLocationInfoByIp(FetchLocationInfoDelegate? callback);

    /// <summary>The last known place, or null.</summary>
    LocationInfo? GetLocalLocationInfo();
}

public sealed class LocationService : ILocationService
{
    private readonly MainSDK tamber = FerrowMgr.instance.SDK;

    public void FetchLocationInfoByIp(FetchLocationInfoDelegate? callback) =>
        tamber.SdkGetLocationByIp(Replies.Guarded<LocationResult>((result, ret) => callback?.Invoke(result, Convert(ret.Location))));

    public LocationInfo? GetLocalLocationInfo() => Convert(tamber.SdkGetLocation());

    private static LocationInfo? Convert(HoxLocationModel? model) => model is null ? null : new LocationInfo
    {
        Country = model.country,
        CountryASCII = model.countryAsci,
        CountryCode = model.countryCode,
        AdministrativeArea = model.administrativeArea,
        AdministrativeAreaASCII = model.administrativeAreaAsci,
        City = model.city,
        CityASCII = model.cityAsci,
        District = model.district,
        DistrictASCII = model.districtAsci,
        Latitude = model.latitude,
        Longitude = model.longitude,
        CountryGeoNameId = model.countryGeoNameId,
        AdministrativeAreaGeoNameId = model.administrativeAreaGeoNameId,
        CityGeoNameId = model.cityGeoNameId,
        DistrictGeoNameId = model.districtGeoNameId,
        IsDisputed = model.isDisputed,
    };
}
