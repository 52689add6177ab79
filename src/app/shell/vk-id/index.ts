export { VkIdService } from './vk-id-service';
