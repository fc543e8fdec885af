import { Switch as WebSwitch, type SwitchProps } from 'react-native-web';

/** A touch of it is its own, also on a row that can be pressed; its thumb has one colour. */
export function Switch(props: SwitchProps) {
	const { thumbColor: activeThumbColor } = props;
	return (
		<span style={{ display: 'contents' }} onClick={(event) => event.stopPropagation()}>
			<WebSwitch {...props} {...{ activeThumbColor }} />
		</span>
	);
}
