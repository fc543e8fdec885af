export { CustomGradientPicker } from './custom-gradient-picker';
