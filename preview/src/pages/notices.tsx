import { Button, NoticeList } from '@veltrane/components';
import { createStyles } from '@veltrane/components/style';
import { useDispatch } from '@veltrane/data/react';
import { store } from '@veltrane/notices';
import { useEffect } from 'react';
import { Text, View } from 'react-native';

const messages = {
	Success: 'Block copied',
	Error: 'Invalid URL.',
	Warning: 'The block can’t be placed here, as its container takes no blocks of this kind.',
	Info: 'Saved',
};

/** Buttons that show notices. One notice is shown from the start. */
export default function Notices() {
	const styles = useStyles();
	const notices = useDispatch(store);
	useEffect(() => {
		notices.createSuccessNotice(messages.Success);
	}, [notices]);
	return (
		<View style={styles.page}>
			<View>
				{(['Success', 'Error', 'Warning', 'Info'] as const).map((kind) => (
					<Button
						key={kind}
						fixedRatio={false}
						onClick={() => notices[`create${kind}Notice`](messages[kind])}
					>
						<Text style={styles.text}>{kind}</Text>
					</Button>
				))}
			</View>
			<NoticeList />
		</View>
	);
}

const useStyles = createStyles((colors) => ({
	page: { flexGrow: 1, paddingTop: 96, alignItems: 'center' },
	text: { color: colors.accent, fontSize: 16, padding: 12 },
}));
