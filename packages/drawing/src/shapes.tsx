import { Svg, type SvgProps } from 'react-native-svg';

/** What nearly every picture is made of. On a phone these are views that hear no touches. */
export { G, Path } from 'react-native-svg';

export const drawRoot = (props: SvgProps) => <Svg {...props} />;
