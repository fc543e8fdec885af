/** What the embed proxy answers for an address; nothing where there is no preview. */
export function embedPreview(address: string) {
	if (!URL.canParse(address)) return undefined;
	const { hostname, pathname } = new URL(address);
	if (hostname.endsWith('tessaro.example') || pathname === '/') return undefined;
	const provider = hostname.replace(/^(www|m)\./, '').split('.')[0]!;
	const name = provider[0]!.toUpperCase() + provider.slice(1);
	const title = `Something from ${name}`;
	const card = `<body style="margin:0;height:100vh;display:grid;place-content:center;text-align:center;font:600 20px system-ui;color:#fff;background:linear-gradient(135deg,#3d405b,#e07a5f)">${title}</body>`;
	return {
		version: '1.0',
		type: 'video',
		provider_name: name,
		provider_url: `https://${hostname}`,
		title,
		width: 560,
		height: 315,
		html: `<iframe width="560" height="315" title="${title}" frameborder="0" allowfullscreen src="data:text/html,${encodeURIComponent(card)}"></iframe>`,
	};
}
