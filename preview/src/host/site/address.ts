/** Where the site would be. */
export const SITE_ADDRESS = 'https://tessaro.example/';
