/** What nearly every picture is made of. On a phone these are views that hear no touches. */
export { G, Path, Svg } from 'react-native-svg';
