import { Easing } from 'react-native-reanimated';

const easing = Easing.out(Easing.quad);

/** How things move: what comes takes its time, what goes is out of the way at once. */
export const motion = {
	enter: { duration: 300, easing },
	leave: { duration: 150, easing },
} as const;
