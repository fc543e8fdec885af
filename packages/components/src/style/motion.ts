import { Easing } from 'react-native-reanimated';

const easing = Easing.out(Easing.quad);

/** The timing of animations: what appears takes longer than what disappears. */
export const motion = {
	enter: { duration: 300, easing },
	leave: { duration: 150, easing },
} as const;
