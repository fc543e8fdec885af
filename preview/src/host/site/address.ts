/** The address of the simulated site. Nothing is requested from it. */
export const SITE_ADDRESS = 'https://tessaro.example/';
