import { Svg, type SvgProps } from 'react-native-svg';

/**
 * The elements that nearly every icon consists of. On a phone, shapes.native.ts replaces them with views that
 * receive no touches.
 */
export { G, Path } from 'react-native-svg';

export const drawRoot = (props: SvgProps) => <Svg {...props} />;
