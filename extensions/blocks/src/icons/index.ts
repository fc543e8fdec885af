// The whole set. The phone's start loads only the logo and the marks of embeds.
export { getIconColor } from './color';
export * from './embed-marks';
export * from './logo';
export * from './palette';
export * from './pictures';
export * from './service-marks';
