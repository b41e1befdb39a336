namespace Varnel.Ostrel.Billing;

/// <summary>How a purchase has ended. The names go into the reports to the server.</summary>
public enum PurchaseErrorCode { SUCCESS, FAILED, UPPERLIMIT, CANCEL, RECEIPT_FAIL, FORCED_COMPLETE, ALREADY_SUBSCRIBE }
