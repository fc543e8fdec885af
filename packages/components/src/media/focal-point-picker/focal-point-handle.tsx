import { Circle, SVG } from '@veltrane/drawing';

/** A ring around the focal point, with white edges that make it visible on any picture. */
export const FocalPointHandle = ({ size }: { size: number }) => (
	<SVG
		viewBox="0 0 30 30"
		width={size}
		height={size}
		opacity={0.8}
		testID="focal-point-picker-handle"
	>
		<Circle cx={15} cy={15} r={11} fill="none" stroke="#fff" strokeWidth={6} />
		<Circle cx={15} cy={15} r={11} fill="none" stroke="#0087be" strokeWidth={2} />
	</SVG>
);
