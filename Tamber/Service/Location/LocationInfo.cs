using System.Globalization;

namespace Tamber;

public sealed class LocationInfo
{
    public string? Country = "";
    public string? CountryASCII = "";
    public string? CountryCode = "";
    public string? AdministrativeArea = "";
    public string? AdministrativeAreaASCII = "";
    public string? City = "";
    public string? CityASCII = "";
    public string? District = "";
    public string? DistrictASCII = "";
    public double Latitude;
    public double Longitude;
    public long CountryGeoNameId;
    public long AdministrativeAreaGeoNameId;
    public long CityGeoNameId;
    public long DistrictGeoNameId;
    public bool IsDisputed;

    public override string ToString() => string.Create(CultureInfo.InvariantCulture,
        $"{{country= {Country}, countryCode= {CountryCode}, administrativeArea= {AdministrativeArea}, city= {City}, "
        + $"administrativeAreaASCII= {AdministrativeAreaASCII}, cityASCII= {CityASCII}, district= {District}, "
        + $"countryASCII= {CountryASCII}, districtASCII= {DistrictASCII}, latitude= {Latitude}, longitude= {Longitude}, "
        + $"cityGeoNameId= {CityGeoNameId}, countryGeoNameId= {CountryGeoNameId}, districtGeoNameId= {DistrictGeoNameId}, "
        + $"administrativeAreaGeoNameId= {AdministrativeAreaGeoNameId}, isDisputed= {IsDisputed}}}");
}
