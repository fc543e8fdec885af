import { installPackages } from './install.mjs';

installPackages();

const { createServer } = await import('vite');
const server = await createServer({
	server: { open: true, host: process.argv.includes('--host') },
});
await server.listen();
server.printUrls();
server.bindCLIShortcuts({ print: true });
