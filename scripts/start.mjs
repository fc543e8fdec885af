import { installPackages } from './install.mjs';

installPackages();

const { createServer } = await import('vite');
const server = await createServer({ server: { open: true } });
await server.listen();
server.printUrls();
server.bindCLIShortcuts({ print: true });
