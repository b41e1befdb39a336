namespace Varnel.Ostrel.Catalog;

/// <summary>The catalog's tabs. <c>TOP</c> is its front page; <c>DEBUG</c> lists what is neither worn nor placed.</summary>
public enum CatalogCategory { None, TOP, ALL, FASHION, FACE, POT, DEBUG = 100 }
