import { SandBox } from '@veltrane/components';
import { createStyles } from '@veltrane/components/style';
import type { ReactNode } from 'react';
import { ScrollView, Text, View } from 'react-native';

const video = `
<div class="vt-block-embed__wrapper vt-has-aspect-ratio vt-embed-aspect-16-9">
	<iframe frameborder="0" srcdoc="<body style='margin:0;display:grid;place-items:center;height:100vh;background:#2c3338;color:#fff;font:20px sans-serif'>▶︎ 16 : 9"></iframe>
</div>`;

const quote = `
<blockquote style="margin:0;padding:16px;border:1px solid #ccc;border-radius:12px;font:15px sans-serif">
	A post of another site, with <a href="https://example.test/">a link</a> that opens outside the editor.
</blockquote>`;

const growing = `
<ol style="font:15px sans-serif"></ol>
<script>
	const list = document.querySelector('ol');
	const add = () => (list.innerHTML += '<li>This page grows.</li>');
	[1, 2, 3].forEach(add);
	const timer = setInterval(() => (list.children.length < 8 ? add() : clearInterval(timer)), 1500);
</script>`;

/** Examples of embedded HTML, each in a frame of its own. */
export default function SandBoxPage() {
	const styles = useStyles();
	return (
		<ScrollView contentContainerStyle={styles.page}>
			<Example label="A video, whose wrapper keeps its shape">
				<SandBox html={video} type="vt-has-aspect-ratio" />
			</Example>
			<Example label="As high as its text">
				<SandBox html={quote} providerUrl="https://example.org" />
			</Example>
			<Example label="As high as it becomes">
				<SandBox html={growing} />
			</Example>
			<Example label="A page that never tells its height">
				<SandBox html="<h1>Silent</h1>" customJS="" />
			</Example>
		</ScrollView>
	);
}

function Example({ label, children }: { label: string; children: ReactNode }) {
	const styles = useStyles();
	return (
		<View>
			<Text style={styles.label}>{label}</Text>
			{children}
		</View>
	);
}

const useStyles = createStyles((colors) => ({
	page: { padding: 16, gap: 24, maxWidth: 580 },
	label: { color: colors.secondaryText, marginBottom: 8 },
}));
