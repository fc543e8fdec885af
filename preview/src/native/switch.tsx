import { Switch as WebSwitch, type SwitchProps } from 'react-native-web';

/**
 * A switch. Touching it doesn't press the row around it, and its thumb has the same colour whether it is on
 * or off.
 */
export function Switch(props: SwitchProps) {
	const { thumbColor: activeThumbColor } = props;
	return (
		<span style={{ display: 'contents' }} onClick={(event) => event.stopPropagation()}>
			<WebSwitch {...props} {...{ activeThumbColor }} />
		</span>
	);
}
