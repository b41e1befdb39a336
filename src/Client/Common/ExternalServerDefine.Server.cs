namespace Varnel.Ostrel;

partial class ExternalServerDefine
{
    public readonly record struct Param(
        string Name, string Api, bool Secure, string Asset, string BillingAndroidKey,
        string MaintenanceAndroidUrl, string MaintenanceIosUrl, string[] NginxDomains, string PlatformStore = "", string PushService = "");

    public sealed class Server
    {
        [FromTemplate] string name = "";
        [FromTemplate] string api = "";
        [FromTemplate] bool secure;
        [FromTemplate] string asset = "";
        [FromTemplate] string billingAndroidKey = "";
        [FromTemplate] string maintenanceAndroidUrl = "";
        [FromTemplate] string maintenanceIosUrl = "";
        [FromTemplate] string[] nginxDomains = [];
        [FromTemplate] string platformStore = "";
        [FromTemplate] string pushService = "";

        public Server() { }

        public Server(Param param) =>
            (name, api, secure, asset, billingAndroidKey, maintenanceAndroidUrl, maintenanceIosUrl, nginxDomains, platformStore, pushService) =
            param;

        public string Name => name;

        /// <summary>Host and port, without a scheme.</summary>
        public string ApiServer => api;

        public bool UseSecure => secure;
        public string AssetServer => asset;
        public string BillingAndroidKey => billingAndroidKey;
        public string MaintenanceUrl => maintenanceAndroidUrl;
        public string[] NginxDomains => nginxDomains;

        /// <summary>The address of the stand-in store that goes with this server.</summary>
        public string PlatformStore => platformStore;

        /// <summary>The address of the stand-in push service that goes with this server; empty if it has none.</summary>
        public string PushService => pushService;
    }
}
