/** The smallest possible app: a single view or, if the host passes a text, a single bare text field. */
import { type MarquetText, MarquetView } from '@veltrane/host/marquet';
import { useState } from 'react';
import { AppRegistry, Text } from 'react-native';

function Field({ html }: { html: string }) {
	const [text, setText] = useState<MarquetText>({ text: html });
	return (
		<MarquetView
			text={{ ...text, tag: 'p', selection: null }}
			onChange={({ nativeEvent }) =>
				setText({ text: nativeEvent.text, eventCount: nativeEvent.eventCount })
			}
			style={{ minHeight: 200 }}
		/>
	);
}

function App({ html }: { html?: string }) {
	return html ? <Field html={html} /> : <Text>One view</Text>;
}

AppRegistry.registerComponent('tessaro', () => App);
